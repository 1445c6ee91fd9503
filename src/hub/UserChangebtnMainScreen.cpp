// The name of the child who plays, once the device has names, and the list of all children behind it. Another child
// plays only after a grown-up has answered the gate's question.
#include <algorithm>

#include "base/InputController.h"
#include "base/Rgb.h"
#include "content/locale/ChildName.h"
#include "content/locale/LocaleManager.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpGate.h"
#include "data/GameDataManager.h"
#include "hub/MainScreenNavigation.h"
#include "stage/forms/DropDown.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Layout.h"

namespace abacoro::hub {
namespace {

constexpr float OpenBlock = 1, CloseBlock = 0.5f, BackBlock = 0.8f, DimSeconds = 0.2f;
constexpr Color CurrentName = rgb(14, 61, 133);

class UserChangebtnMainScreen : public Component {
public:
    static inline Ref<UserChangebtnMainScreen> Instance;

    // The back key. False if the list on top is somebody else's.
    bool OnEscapedPressed() {
        if (!isListOnTop()) return false;
        DropDownBtn->close();
        InputController::DisableInputForDelay(BackBlock);
        return true;
    }

protected:
    void created() override {
        Instance = this;
        DropDownBtn->opened.subscribe(*this, &UserChangebtnMainScreen::onOpened);
        DropDownBtn->closed.subscribe(*this, &UserChangebtnMainScreen::onClosed);
        GameDataManager::OnChildrenChanged.subscribe(*this, &UserChangebtnMainScreen::LoadUserName);
        LocaleManager::OnLocaleChangedEvent.subscribe(*this, [this](const Locale&) { LoadUserName(); });
        LocaleManager::GameplayLocalization.subscribe(*this, &UserChangebtnMainScreen::LoadUserName);
        InputController::OnGateChanged.subscribe(*this, [this](bool isOpen) { DropDownBtn->interactable = isOpen; });
    }
    void started() override { LoadUserName(); } // the children are not loaded before

private:
    bool isListOnTop() const { return list_ && StackManager::Instance().PeekScreen() == list_.get(); }

    void LoadUserName() {
        userName = GameDataManager::Instance().LoadCreatedUserDataFromAddUser();
        std::erase(userName, GameDataManager::currentChild());
        userName.insert(userName.begin(), GameDataManager::currentChild());
        std::vector<std::string> shown;
        std::ranges::transform(userName, std::back_inserter(shown), shownName);
        DropDownBtn->setOptions(std::move(shown));
        DropDownBtn->node().setActive(GameDataManager::areNamesShown());
    }

    void onOpened() {
        InputController::DisableInputForDelay(OpenBlock);
        AudioManager::Instance().PlayButtonClickSound();
        dim(true);
        list_ = DropDownBtn->list();
        list_->need<Text>("Viewport/Content/Item 0/Item Label").style.color = CurrentName;
        StackManager::Instance().PushScreen(list_.get());
        MainScreenNavigation::Instance->AddDropDownChildIntoSelectable(list_->need<ScrollView>("Viewport"));
    }

    // By a choice, by a tap beside the list, or by the back key.
    void onClosed() {
        dim(false);
        if (!isListOnTop()) return;
        list_ = nullptr;
        StackManager& screens = StackManager::Instance();
        screens.PopScreeen();
        MainScreenNavigation::Instance->ClearDropDownChild(DropDownBtn->node());
        AudioManager::Instance().PlayButtonClickSound();
        InputController::DisableInputForDelay(CloseBlock);
        if (DropDownBtn->value() == 0) return screens.EventFireForScreenChange();
        askToSwitchChild([NewUser = userName[std::size_t(DropDownBtn->value())]](bool passed) {
            if (passed && GameDataManager::Instance().switchTo(NewUser))
                GameUIController::Instance().OnSuccessUserChange();
            else if (Instance)
                Instance->LoadUserName();
        });
    }

    void dim(bool isDark) {
        stopTweens(*Img_BlackBG);
        Img_BlackBG->setActive(true);
        fadeTo(*Img_BlackBG, isDark, DimSeconds).then([this, isDark] { Img_BlackBG->setActive(isDark); });
    }

    Child<DropDown> DropDownBtn{this, "UserNameLogo"};
    Child<Node> Img_BlackBG{this, "Img-BlackBG"};
    std::vector<std::string> userName; // as in the list, which shows them in the current language
    Ref<Node> list_;                   // while it is on the screen stack
};

const ComponentType<UserChangebtnMainScreen> type{"UserChangebtnMainScreen"};

bool closeList(const std::string&) {
    return UserChangebtnMainScreen::Instance && UserChangebtnMainScreen::Instance->OnEscapedPressed();
}
const Registered<BackKeyRow> back{{.place = 4, .act = closeList}};

} // namespace
} // namespace abacoro::hub
