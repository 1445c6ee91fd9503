#include "rewards/worksheets/WorksheetList.h"

#include <utility>

#include "base/InputController.h"
#include "content/locale/LocaleManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/Notices.h"
#include "core/navigation/StackManager.h"
#include "data/Addresses.h"
#include "data/ShopController.h"
#include "rewards/worksheets/worksheetController.h"
#include "stage/widgets/Layout.h"

namespace abacoro::rewards {
namespace {

void zoom(int id) {
    StackManager& screens = StackManager::Instance();
    if (screens.isOnStack(WorksheetList::ZoomScreen) || screens.isOnStack(WorksheetList::LeaveScreen)) return;
    worksheetController::Instance().currentlyZoomWorksheet = id;
    screens.SpawnUIScreen(WorksheetList::ZoomScreen);
}

} // namespace

std::string WorksheetList::pageUrl() { return address("worksheetPage"); }
void WorksheetList::openPage() { ShopController::OpenExternalURL(pageUrl(), "com.pinterest"); }

void WorksheetList::activated() {
    worksheetController::OnWorksheetDownloadCompleted.subscribe(*this, &WorksheetList::downloaded);
    LocaleManager::OnLocaleChangedEvent.subscribe(*this, [this](const Locale&) { followLanguage(); });
    followLanguage();
}

void WorksheetList::followLanguage() {
    for (Arrangement* row : node().allInChildren<Arrangement>()) row->reversed = GameUIController::IsRTLlangugaes();
}

void WorksheetList::choose(int id) {
    worksheetController& sheets = worksheetController::Instance();
    if (sheets.isWorksheetBundleDownloaded(id)) {
        click();
        return zoom(id);
    }
    if (!InputController::canInput() || !(sheets.hasPack() || isOnlineElseTell()) || sheets.isDownloading()) return;
    click();
    hasAsked_ = true;
    sheets.DownloadAssetFromServer(id);
}

void WorksheetList::downloaded(int id, bool ok) {
    const bool wasAskedHere = std::exchange(hasAsked_, false);
    if (ok)
        zoom(id);
    else if (wasAskedHere)
        failed();
}

} // namespace abacoro::rewards
