// The first question of the first launch, for a device that does not speak English: English, or the device's language?
// It has no way out but "continue".
#include "base/InputController.h"
#include "content/packs/AssetDeliveryController.h"
#include "content/packs/Voice.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "data/Keys.h"
#include "stage/scene/Template.h"
#include "startup/language/LanguageChoice.h"
#include "startup/language/Languages.h"

namespace abacoro::startup {
namespace {

constexpr float ContinueBlock = 0.5f, ContinueDelay = 0.5f;

class InitialLanguageSelect : public Component {
protected:
    void created() override {
        Storage::set(keys::LanguageListSeen, 1); // the list does not ask the same again
        const std::string own = deviceLanguage();
        write(*headingEnglish_, textIn("EN", "txt_Select_Language"), "EN");
        write(*headingLocalized_, "(" + textIn(own, "txt_Select_Language") + ")", own);
        offer(*english_, "EN");
        offer(*other_, own);
        select("EN");
        continue_->clicked.subscribe(*this, &InitialLanguageSelect::OnContinueBtnClick);
        // The voice sets out while the grown-up is still reading.
        AssetDeliveryController::Instance().SetAssetPackInQueueForDownload(
            Voice::GetContentPackNameFromCountryCode(own));
    }

private:
    void offer(Button& box, const std::string& code) {
        nameLanguage(box.node(), code);
        box.clicked.subscribe(*this, [this, code] {
            if (isDecided_ || code == selected_) return;
            AudioManager::Instance().PlayButtonClickSound();
            select(code);
        });
    }

    void select(const std::string& code) {
        selected_ = code;
        Storage::set("ALDLanguageSelect", code == "EN" ? 1 : 0);
        markLanguage(english_->node(), code == "EN");
        markLanguage(other_->node(), code != "EN");
        write(continue_->node().need<Text>("Text"), continueIn(code), code);
    }

    void OnContinueBtnClick() {
        const auto goOn = [screen = Ref<Node>(node()), code = selected_] {
            if (screen) closeLanguageScreen(*screen);
            LanguageChoice::Instance().choose(code);
        };
        if (isDecided_ || !GameUIController::Instance().press(continue_->node(), ContinueBlock, goOn, ContinueDelay))
            return;
        isDecided_ = true;
        AudioManager::Instance().PlayButtonClickSound();
    }

    Child<Text> headingEnglish_{this, "WindowContent/Board/HeadingEnglish"};
    Child<Text> headingLocalized_{this, "WindowContent/Board/HeadingLocalized"};
    Child<Button> english_{this, "WindowContent/Board/LeftBox"};
    Child<Button> other_{this, "WindowContent/Board/RightBox"};
    Child<Button> continue_{this, "WindowContent/Board/btnContinue"};
    std::string selected_;
    bool isDecided_ = false;
};

const ComponentType<InitialLanguageSelect> type{"InitialLanguageSelect"};
const Registered<BackKeyVeto> backKey{
    {.takesKey = [] { return StackManager::Instance().GetPeekScreenName() == "InitialLanguageSelect"; }}};

} // namespace
} // namespace abacoro::startup
