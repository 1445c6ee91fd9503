// Texts that write or move themselves: the founder's signature, the slogans and the rolling banner.
#include <cmath>

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/English.h"
#include "content/locale/LocaleManager.h"
#include "content/locale/LocalizationExtention.h"
#include "data/Addresses.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/scene/World.h"

namespace abacoro::outreach {
namespace {

class FounderSignature : public Component {
protected:
    void activated() override {
        const std::string name = LocalizationExtention::GetTextFromID("txt_messagefromorrin1");
        LocalizationExtention::setText(*text_, "- <i>" + name + "</i> <color=#7D6B55>" +
                                                   LocalizationExtention::GetTextFromID("txt_founderof") + "</color>");
    }

private:
    Child<Text> text_{this, ""};
};

constexpr const char* Slogans[] = {"Check out our inspirational story.", "The story behind our journey.",
                                   "Why we create free apps without ads?"}; // the last only while that is true
constexpr float FirstSloganAfter = 1.2f, SloganFades = 1, SloganStays = 5, BetweenSlogans = 0.8f;

// The slogans exist in English only, so other languages go without.
class SloganUpdate : public Component {
protected:
    void activated() override {
        LocaleManager::OnLocaleChangedEvent.subscribe(*this, [this](const Locale&) { begin(); });
        begin();
    }
    void deactivated() override { clear(); }

private:
    void begin() {
        stop("cycle");
        clear();
        if (isEnglish()) start("cycle", cycle());
    }
    void clear() {
        stopTweens(currentText->node());
        currentText->node().setOpacity(0);
    }
    Routine cycle() {
        co_await seconds(FirstSloganAfter);
        const std::size_t count = std::size(Slogans) - (hasOffers() ? 1 : 0);
        for (std::size_t ShowCount = 0;; ++ShowCount) {
            currentText->setText(Slogans[ShowCount % count]);
            co_await fadeTo(currentText->node(), 1, SloganFades).ease(Ease::Linear);
            co_await fadeTo(currentText->node(), 0, SloganFades).ease(Ease::Linear).delay(SloganStays);
            co_await seconds(BetweenSlogans);
        }
    }

    Child<Text> currentText{this, "Text"};
};

constexpr float RollsPerSecond = 45, BetweenCopies = 120;

// Two copies of one line follow each other, the way that the language is read.
class RollingBanner : public Component {
protected:
    void frame() override {
        const float round = std::max(first_->block().needed().x + BetweenCopies, node().rect().w);
        const float way = ArabicLanguageController::IsArabicLanguage ? 1 : -1;
        rolled_ = std::fmod(rolled_ + RollsPerSecond * world().clock.frame, round);
        first_->node().setAnchored({way * rolled_, 0});
        second_->setAnchored({way * (rolled_ - round), 0});
    }

private:
    Child<Text> first_{this, "mask/text-1"};
    Child<Node> second_{this, "mask/text-2"};
    float rolled_ = 0;
};

const ComponentType<FounderSignature> signature{"FounderSignature"};
const ComponentType<SloganUpdate> slogans{"SloganUpdate"};
const ComponentType<RollingBanner> banner{"RollingBanner"};

} // namespace
} // namespace abacoro::outreach
