#include "rewards/album/StickerScreen.h"

#include "content/locale/English.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "data/CertificatesManager.h"
#include "data/ConstantData.h"
#include "data/GameDataManager.h"
#include "data/Keys.h"
#include "data/StoreEventManager.h"
#include "rewards/album/AlbumKeys.h"
#include "rewards/album/AlbumPages.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::rewards {
namespace {
const ComponentType<StickerScreen> type{"StickerScreen"};

constexpr std::array Categories{"Toy", "Sticker", "Stamp", "Certificates"};
// The certificates sort their cards when they are first shown; the keyboard waits for that.
constexpr float CardsListedAfter = 0.1f, TabFocusedAfter = 0.15f;

bool hasNewStickers() { return ConstantData::isToyEventLive && Storage::getInt(keys::StickersSeen, 1) == 0; }
} // namespace

void StickerScreen::created() {
    closeAtTap(*btnClose);
    certificates_->buttonsChanged.subscribe(*this, &StickerScreen::RefreshSelectableList);
    for (const char* category : Categories)
        onTap(tabOf(category).need<Button>(), {}, [this, category] { showOrHideStickerCategory(category); });
}

void StickerScreen::activated() {
    StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string& screen) {
        if (screen != "StickerScreen" || selectedButton.empty()) return;
        call("RefreshSelectableList", 0, [this] { // when the cards have heard of it, too
            RefreshSelectableList();
            keys().SelectFirstSelectable();
        });
    });
}

void StickerScreen::started() {
    std::string& event = StoreEventManager::Instance().myEventName;
    if (event == "newcertificates" || event == "newstickers") event.clear();
    speech_.effect("SlideSound");
    if (isEnglish()) speech_.say("my_collection");
    for (const Treasure& kind : Treasures) bookOf(kind.name).need<AlbumPages>().fill(kind);
    showOrHideStickerCategory(DefaultButtonOpen);
}

void StickerScreen::showOrHideStickerCategory(const std::string& btnName) {
    if (!selectedButton.empty()) setSelected(selectedButton, false);
    selectedButton = btnName;
    setSelected(btnName, true);
    if (AlbumPages* pages = bookOf(btnName).get<AlbumPages>()) pages->showFirstPage();

    if (btnName == "Certificates") CertificatesManager::noteSeen();
    if (btnName == "Sticker" && hasNewStickers()) Storage::set(keys::StickersSeen, 1);
    showBadges();

    RefreshSelectableList();
    if (btnName != "Certificates") return focusTab();
    call("RefreshSelectableList", CardsListedAfter, [this] { RefreshSelectableList(); });
    call("focusTab", TabFocusedAfter, [this] { focusTab(); });
}

// What was shown once stays active out of sight, so that a certificate goes on being fetched.
void StickerScreen::setSelected(const std::string& category, bool isSelected) {
    Node &tab = tabOf(category), &book = bookOf(category);
    tab.need("Face/DeselectedBtn").setActive(!isSelected);
    tab.need<Machine>().trigger(isSelected ? "Selected" : "Resting");
    book.setActive(true);
    book.setOpacity(isSelected ? 1 : 0);
    book.catchesTouches = isSelected;
    if (isSelected) book.need<Machine>().trigger("Open");
}

void StickerScreen::showBadges() {
    tabOf("Sticker").need("badge_animation").setActive(hasNewStickers());
    tabOf("Certificates").need("badge_animation").setActive(CertificatesManager::hasUnseen());
}

void StickerScreen::RefreshSelectableList() {
    if (!KeyboardNavigationController::isKeyBoardNavigation) return;
    AlbumKeys ways(keys());
    ways.addTabs(btnClose->node(), *BtnContainer, tabOf(selectedButton));
    Node& book = bookOf(selectedButton);
    if (const AlbumPages* pages = book.get<AlbumPages>())
        ways.addArrows(pages->previous->node(), pages->next->node());
    else
        ways.addCertificates(certificates_->node().need<ScrollView>("List"));
}

void StickerScreen::focusTab() {
    keys().LastSelected = tabOf(selectedButton);
    keys().SelectFirstSelectable();
}

} // namespace abacoro::rewards
