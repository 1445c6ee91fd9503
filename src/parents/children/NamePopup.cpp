#include "parents/children/NamePopup.h"

#include <cctype>

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/ChildName.h"
#include "content/locale/CurrentLanguage.h"
#include "content/locale/LocalizationExtention.h"
#include "data/Documents.h"
#include "data/GameDataManager.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Picture.h"

namespace abacoro::parents {
namespace {

const ComponentType<NamePopup> type{"NamePopup"};

constexpr float TakenNameStays = 0.5f;

const char* wordOn(NameFault fault) {
    switch (fault) {
    case NameFault::Empty:
        return "txt_Name_Empty";
    case NameFault::TooLong:
        return "txt_Name_TooLong";
    case NameFault::Taken:
        return "txt_Name_Taken";
    default:
        return "txt_Name_NotAllowed";
    }
}

// Letters of every script, digits, and what stands inside names such as Anne-Marie or O'Neil.
bool belongsInNames(char32_t letter) {
    return letter > 0x7F || std::isalnum(int(letter)) || std::u32string_view(U" -'").find(letter) != std::string::npos;
}

// The first child is shown under a name that is not in the index. Only that child may have it.
NameFault faultOf(const std::string& name, const std::string& oldName) {
    const GameDataManager& data = GameDataManager::Instance();
    const bool isTaken =
        oldName != FirstChild && isSameName(name, shownName(FirstChild)) && data.IsStudentAddAlready(FirstChild);
    return isTaken ? NameFault::Taken : data.faultOfNewName(name);
}

} // namespace

void NamePopup::created() {
    ChildrenPopup::created();
    InputField->changed.subscribe(*this, [this](const std::string&) {
        cancelCalls("empty");
        followTyping();
    });
    InputField->ended.subscribe(*this, [this](const std::string&) {
        if (world().input.wentDown("Enter") || world().input.wentDown("Keypad Enter")) confirm();
    });
    InputField->right = confirm_->node(); // where Tab leads
    confirm_->clicked.subscribe(*this, &NamePopup::confirm);
    clear_->clicked.subscribe(*this, [this] {
        InputField->setText("");
        InputField->edit();
    });
}

void NamePopup::started() {
    if (!OldName.empty())
        InputField->accepts = [this](char32_t letter) {
            // A frame later: letters that came with it take the word before away.
            if (!belongsInNames(letter)) call("tell", 0, [this] { tell("txt_Name_NotAllowed"); });
            return belongsInNames(letter);
        };
    InputField->setText(shownName(OldName));
    InputField->edit();
    followTyping();
}

std::string NamePopup::typedName() const { return GameDataManager::trimmedName(InputField->text()); }

void NamePopup::followTyping() {
    const bool hasName = !typedName().empty();
    confirm_->interactable = hasName;
    confirm_->node().need<Picture>().setGrey(!hasName);
    confirm_->node().setOpacity(hasName ? 1 : 0.5f);
    clear_->node().setActive(!InputField->text().empty());
    AlreadyAddText->node().setActive(false);
}

void NamePopup::confirm() {
    if (!takesPress()) return InputField->edit();
    GameDataManager& data = GameDataManager::Instance();
    const std::string name = typedName();
    const bool isNew = OldName.empty();
    if (!isNew && (name == OldName || name == shownName(OldName))) return close();
    const NameFault fault = faultOf(name, OldName);
    if (fault == NameFault::None && (isNew ? data.CreateNewStudent(name) : data.OnEditUserDetails(name, OldName)))
        return close();

    tell(fault == NameFault::None ? "txt_Children_NotSaved" : wordOn(fault));
    InputField->edit();
    if (isNew && fault == NameFault::Taken)
        call("empty", TakenNameStays, [this] {
            InputField->setText("");
            AlreadyAddText->node().setActive(true);
        });
}

void NamePopup::tell(const char* textId) {
    AlreadyAddText->node().setActive(true);
    LocalizationExtention::setFormattedTextWithID(*AlreadyAddText, textId,
                                                  {"###", std::to_string(GameDataManager::LongestName)});
    ArabicLanguageController::SetTablenamelocalization(*AlreadyAddText, currentLanguage());
    punchMove(AlreadyAddText->node(), {10, 0}, 0.35f);
}

} // namespace abacoro::parents
