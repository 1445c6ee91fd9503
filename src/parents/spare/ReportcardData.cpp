// The jigsaw puzzles that very old documents still tell of, the oldest first. No game writes such rows any more.
#include "base/ExtentionMenthods.h"
#include "base/Nodes.h"
#include "data/GameDataManager.h"
#include "parents/children/ChildrenPopup.h"
#include "stage/paint/Textures.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"
#include "stage/widgets/Picture.h"

namespace abacoro::parents {
namespace {

// Of "3x4": 12. Empty for anything else.
std::string piecesOf(std::string_view grid) {
    constexpr int Most = 1000;
    const std::size_t x = grid.find('x');
    if (x == std::string_view::npos) return "";
    const int rows = ExtentionMenthods::TryParseInt(grid.substr(0, x), 0);
    const int columns = ExtentionMenthods::TryParseInt(grid.substr(x + 1), 0);
    return rows > 0 && columns > 0 && rows < Most && columns < Most ? std::to_string(rows * columns) : "";
}

class ReportcardData : public ChildrenPopup {
protected:
    void created() override {
        ChildrenPopup::created();
        DeleteButton->clicked.subscribe(*this, &ReportcardData::OnDeleteAllReport);
    }
    void started() override { fill(); }

private:
    void fill() {
        destroyChildren(*PuzzleContent);
        for (const pugi::xml_node row : GameDataManager::GetToyArrayData("ReportData", "Puzzle")) {
            Node* const line = spawn("Templates/Reportcard/PuzzleRowData", *PuzzleContent);
            if (!line) break;
            const std::string picture = std::string("Texture/PuzzleEpisod/") + row.attribute("ImageName").value();
            if (pictureSize(picture)) line->need<Picture>("PuzzleImage").setImage(picture);
            line->need<Text>("No").setText(std::to_string(PuzzleContent->childCount()));
            line->need<Text>("CompletionTime").setText(row.attribute("CompletionTime").value());
            line->need<Text>("CompletionDate").setText(row.attribute("Date").value());
            line->need<Text>("NoOfPiece").setText(piecesOf(row.attribute("PuzzlePiece").value()));
        }
        DeleteButton->node().setActive(PuzzleContent->childCount() > 0);
        NoReport->setActive(PuzzleContent->childCount() == 0);
    }

    void OnDeleteAllReport() {
        if (!takesPress(0.5f)) return;
        if (DeleteQuestion* question = open<DeleteQuestion>("ReportDelete"))
            question->onYes = [report = Ref<ReportcardData>(*this)] {
                GameDataManager::DeleteReportCardData();
                report->fill();
            };
    }

    Child<Node> PuzzleContent{this, "WindowContent/ListOfCompletePuzzle/Content"};
    Child<Node> NoReport{this, "WindowContent/NoReportCard"};
    Child<Button> DeleteButton{this, "WindowContent/DeleteReport"};
};

const ComponentType<ReportcardData> type{"ReportcardData"};

} // namespace
} // namespace abacoro::parents
