// What the child who plays has solved, the newest first: additions on one tab, subtractions on the other.
#include <ranges>

#include "base/ExtentionMenthods.h"
#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/ChildName.h"
#include "content/locale/CurrentLanguage.h"
#include "content/locale/English.h"
#include "content/locale/LocalizationExtention.h"
#include "data/ConstantData.h"
#include "data/GameDataManager.h"
#include "parents/ShownEquation.h"
#include "parents/children/ChildrenPopup.h"
#include "stage/device/Storage.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Layout.h"

namespace abacoro::parents {
namespace {

constexpr float WhileTheQuestionOpens = 1;

// The quizzes have no button on the home screen, and no place here.
bool isShown(pugi::xml_node row) {
    const std::string_view game = row.attribute("ModeName").value();
    return game != "Adding Quiz" && game != "Subtracting Quiz";
}

// "04:10:07 PM" as "16:10:07". What is stored in any other form stays as it is.
std::string onFullClock(const std::string& stored) {
    const bool isLate = stored.ends_with(" PM");
    if (stored.size() != 11 || stored[2] != ':' || !(isLate || stored.ends_with(" AM"))) return stored;
    const int ofHalf = ExtentionMenthods::TryParseInt(stored.substr(0, 2), 0);
    if (ofHalf < 1 || ofHalf > 12) return stored;
    const int hour = ofHalf % 12 + (isLate ? 12 : 0);
    return (hour < 10 ? "0" : "") + std::to_string(hour) + stored.substr(2, 6);
}

void fillRow(Node& line, int number, pugi::xml_node row) {
    const std::string& locale = currentLanguage();
    ArabicLanguageController::showNumber(line.need<Text>("No"), number);
    showEquation(line.need<Text>("Equation"), row.attribute("Equation").value());
    LocalizationExtention::setTextWithID(line.need<Text>("Mode"), row.attribute("ModeName").value());
    ArabicLanguageController::showNumber(line.need<Text>("Retry"), std::max(0, row.attribute("Retry").as_int()));
    Text& when = line.need<Text>("DateTime");
    const bool asStored = isEnglish() || currentLocale().digits == Locale::Digits::WithTens;
    const std::string time = row.attribute("time").value();
    when.setText(std::string(row.attribute("Date").value()) + "\n" + (asStored ? time : onFullClock(time)));
    if (!asStored) ArabicLanguageController::SetTablenamelocalization(when, locale);
}

class ReportCard : public ChildrenPopup {
protected:
    void created() override {
        ChildrenPopup::created();
        addition_->clicked.subscribe(*this, [this] { choose("Add"); });
        subtraction_->clicked.subscribe(*this, [this] { choose("Sub"); });
        DeleteButton->clicked.subscribe(*this, &ReportCard::OnDeleteButtonPress);
    }

    void started() override {
        UserName->node().setActive(GameDataManager::areNamesShown());
        LocalizationExtention::setText(*UserName, shownName(GameDataManager::currentChild()));
        const bool onlySubtractions = GameDataManager::XmlQueryForGetReport("Add").empty() &&
                                      !GameDataManager::XmlQueryForGetReport("Sub").empty();
        TypeOfselection = onlySubtractions ? "Sub" : "Add";
        SetReportcardData();
    }

private:
    void choose(const char* tab) {
        if (!takesPress()) return;
        TypeOfselection = tab;
        Storage::set("ReportcardSelectionType", tab);
        SetReportcardData();
    }

    void SetReportcardData() {
        for (const auto& [tab, group] : {std::pair{addition_.get(), "Add"}, {subtraction_.get(), "Sub"}}) {
            tab->node().need("Selected").setActive(TypeOfselection == group);
            tab->node().need("Unselected").setActive(TypeOfselection != group);
        }
        list_->stopMoving();
        list_->setPosition({0, 1});
        destroyChildren(*ReportcardContent);
        const std::vector<pugi::xml_node> rows = GameDataManager::XmlQueryForGetReport(TypeOfselection);
        for (const pugi::xml_node row : rows | std::views::reverse | std::views::filter(isShown))
            if (Node* line = spawn("Templates/DataRow", *ReportcardContent))
                fillRow(*line, ReportcardContent->childCount(), row);
        const bool hasRows = ReportcardContent->childCount() > 0;
        DeleteButton->node().setActive(hasRows);
        Titlebar->setActive(hasRows);
        NoReportCard->setActive(!hasRows);
        LocalizationExtention::setTextWithID(NoReportCard->need<Text>("Text"),
                                             ConstantData::isReportGenerate ? "txt_Report_Empty" : "txt_Report_Off");
    }

    void OnDeleteButtonPress() {
        if (!takesPress(WhileTheQuestionOpens)) return;
        DeleteQuestion* const question = open<DeleteQuestion>("DeleteReportCard");
        if (!question) return;
        LocalizationExtention::setTextWithID(question->node().need<Text>("WindowContent/Question/Text"),
                                             TypeOfselection == "Add" ? "txt_Report_ClearAdd" : "txt_Report_ClearSub");
        question->onYes = [card = Ref<ReportCard>(*this)] { card->DeleteAllReportData(); };
    }

    void DeleteAllReportData() {
        for (const pugi::xml_node row : GameDataManager::XmlQueryForGetReport(TypeOfselection))
            row.parent().remove_child(row);
        GameDataManager::SaveStudentData();
        SetReportcardData();
    }

    Child<Text> UserName{this, "WindowContent/Heading/UserName"};
    Child<Button> addition_{this, "WindowContent/btn_Addition"};
    Child<Button> subtraction_{this, "WindowContent/btn_Subtraction"};
    Child<Button> DeleteButton{this, "WindowContent/DeleteButton"};
    Child<Node> Titlebar{this, "WindowContent/Titlebar"};
    Child<Node> NoReportCard{this, "WindowContent/NoReportCard"};
    Child<ScrollView> list_{this, "WindowContent/List"};
    Child<Node> ReportcardContent{this, "WindowContent/List/Content"};
    std::string TypeOfselection;
};

const ComponentType<ReportCard> type{"ReportCard"};

} // namespace
} // namespace abacoro::parents
