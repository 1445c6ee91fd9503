// One worksheet in a list: its small picture and title, and an arrow or the progress until it is on the device.
#include "content/packs/AssetDeliveryController.h"
#include "rewards/worksheets/WorksheetList.h"
#include "rewards/worksheets/worksheetController.h"
#include "stage/scene/Template.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro::rewards {
namespace {

constexpr float ProgressEvery = 0.25f;

class WorksheetCell : public Component {
public:
    void read(const Attributes& attributes) override { id_ = attributes.whole("id"); }

protected:
    void created() override {
        for (Button* button : {picture_.get(), download_.get()})
            button->clicked.subscribe(*this, [this] {
                if (auto* list = node().getInParents<WorksheetList>()) list->choose(id_);
            });
    }
    void activated() override {
        worksheetController::OnChanged.subscribe(*this, &WorksheetCell::show);
        show();
    }

private:
    void show() {
        const worksheetController& sheets = worksheetController::Instance();
        const bool isComing = sheets.isWorksheetBundleDownloading(id_);
        download_->node().setActive(!isComing && !sheets.hasPack() && !sheets.isWorksheetBundleDownloaded(id_));
        progress_->setActive(isComing);
        stop("progress");
        if (isComing) start("progress", showProgress());
    }

    Routine showProgress() {
        for (;;) {
            const int percent = int(AssetDeliveryController::Instance().downloadingProgress);
            percent_->setText(std::to_string(percent) + "%");
            co_await seconds(ProgressEvery);
        }
    }

    int id_ = 0;
    Child<Button> picture_{this, "worksheetImage"}, download_{this, "Btn_Download"};
    Child<Node> progress_{this, "DownlodingProgress"};
    Child<Text> percent_{this, "DownlodingProgress/DownloadPer"};
};

const ComponentType<WorksheetCell> type{"WorksheetCell"};

} // namespace
} // namespace abacoro::rewards
