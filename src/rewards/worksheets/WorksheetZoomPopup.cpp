// One worksheet, as large as the screen, to be printed or shared.
#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "core/sharing/NativeShareController.h"
#include "data/GameDataManager.h"
#include "rewards/worksheets/worksheetController.h"
#include "stage/base/Log.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Picture.h"

namespace abacoro::rewards {
namespace {

constexpr float BackBlocks = 0.9f, SendBlocks = 1, ClickAfter = 0.75f, CaptureAfter = 0.3f;

class WorksheetZoomPopup : public Component {
protected:
    void created() override {
        closeAtTap(*back_, {.blocks = BackBlocks});
        for (Button* button : {btnPrint.get(), btnShare.get()})
            button->clicked.subscribe(*this, [this, button] {
                if (InputController::canInput() && !isSending_) start(send(button));
            });
    }

    void started() override {
        const int id = worksheetController::Instance().currentlyZoomWorksheet;
        const std::string sheet = worksheetController::getSpriteFromDownloadAsset(id);
        preview_->setImage(worksheetController::preview(id));
        if (sheet.empty())
            log("the pack of worksheets lacks worksheet_" + std::to_string(id));
        else
            sheet_->setImage(sheet);
        const GameDataManager& data = GameDataManager::Instance();
        sheet_->node().setActive(!sheet.empty());
        btnPrint->node().setActive(!sheet.empty() && data.IsPrintFeatureEnable());
        btnShare->node().setActive(!sheet.empty() && data.IsNativeShareEnable());
    }

private:
    Routine send(Ref<Button> button) {
        isSending_ = true;
        InputController::DisableInputForDelay(SendBlocks);
        GameUIController::Instance().Object_Scale_Animation(&button->node());
        co_await seconds(ClickAfter);
        AudioManager::Instance().PlayButtonClickSound();
        co_await seconds(CaptureAfter);
        if (button.get() == btnPrint.get())
            NativeShareController::Instance().print(sheet_->node(), "Landscape", "Worksheet");
        else
            NativeShareController::Instance().share(sheet_->node(), "Worksheet");
        isSending_ = false;
    }

    // The small picture stands in for the moment that the large one takes to be read.
    Child<Picture> preview_{this, "WindowContent/Face/Preview"}, sheet_{this, "WindowContent/Face/worksheet_Image"};
    Child<Button> back_{this, "WindowContent/btnBack"};
    Child<Button> btnPrint{this, "WindowContent/Actions/btnPrint"}, btnShare{this, "WindowContent/Actions/btnShare"};
    bool isSending_ = false;
};

const ComponentType<WorksheetZoomPopup> type{"WorksheetZoomPopup"};

} // namespace
} // namespace abacoro::rewards
