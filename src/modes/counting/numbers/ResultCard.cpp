#include "modes/counting/numbers/ResultCard.h"

#include "content/locale/CurrentLanguage.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::counting {
namespace {
const ComponentType<ResultCard> type{"ResultCard"};
}

void ResultCard::present(const std::string& picture, std::string line, std::string plain) {
    object_->setImage(picture);
    text_->style.font = currentLocale().LanguageFont;
    text_->setText(std::move(line), std::move(plain));
    node().setActive(true);
}

void ResultCard::nod() { punchScale(text_->node(), {0.08f, 0.08f}, 0.3f, 1); }

} // namespace abacoro::counting
