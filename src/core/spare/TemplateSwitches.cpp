// Small components by which a template hides one of its nodes, or gives it another picture, without any code.
#include "core/navigation/StackManager.h"
#include "data/GameDataManager.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Picture.h"

namespace abacoro {
namespace {

// What is different in the store that this app is built for. Attributes: thisObject (a path; else its own node),
// isObjectDisableGoogle, spriteGoogle, isScriptDisableAndroidStore (that node's own switch is put out of action).
class OSWiseSettingUpdate : public Component {
public:
    void read(const Attributes& attributes) override {
        path_ = attributes.text("thisObject");
        sprite_ = attributes.text("spriteGoogle");
        stopsOther_ = attributes.yes("isScriptDisableAndroidStore");
        if (attributes.has("isObjectDisableGoogle")) isHidden_ = attributes.yes("isObjectDisableGoogle");
    }
    void activated() override {
        if (stopsOther_) node().need<OSWiseSettingUpdate>(path_).setOn(false);
        if (!sprite_.empty()) node().need<Picture>(path_).setImage(sprite_);
        if (isHidden_) node().need(path_).setActive(!*isHidden_);
    }

private:
    std::string path_, sprite_;
    std::optional<bool> isHidden_;
    bool stopsOther_ = false;
};

// The same under its other name: a template names a picture without its format.
class OSWiseSettingUpdateWebP : public OSWiseSettingUpdate {};

// Gives its node the picture AssignSprite when that is first shown; with isCheckEnableEveryTime, whenever it is.
class LoadWebpImage : public Component {
public:
    void read(const Attributes& attributes) override {
        sprite_ = attributes.text("AssignSprite");
        isEveryTime_ = attributes.yes("isCheckEnableEveryTime");
    }
    void activated() override {
        if (!sprite_.empty()) node().need<Picture>().setImage(sprite_);
        if (!isEveryTime_) sprite_.clear();
    }

private:
    std::string sprite_;
    bool isEveryTime_ = false;
};

// Hides its node as soon as anything but the home screen or a grown-up gate is on top.
class DisableButtonChangeScreen : public Component {
public:
    void activated() override {
        StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, [this](bool, const std::string& screen) {
            const auto names = [&](const char* part) { return screen.find(part) != screen.npos; };
            if (!names("MainScreen") && !names("ParentSectionPopUp") && GameDataManager::isSystemModern())
                node().setActive(false);
        });
    }
};

const ComponentType<OSWiseSettingUpdate> storeType{"OSWiseSettingUpdate"};
const ComponentType<OSWiseSettingUpdateWebP> storeTwinType{"OSWiseSettingUpdateWebP"};
const ComponentType<LoadWebpImage> pictureType{"LoadWebpImage"};
const ComponentType<DisableButtonChangeScreen> screenType{"DisableButtonChangeScreen"};

} // namespace
} // namespace abacoro
