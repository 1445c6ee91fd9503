#include "rewards/certificates/Miniature.h"

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "content/locale/LocalizationExtention.h"
#include "data/CertificatesManager.h"
#include "stage/figure/Figure.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Picture.h"

namespace abacoro::rewards {
namespace {
// Who stands at the left of each certificate.
constexpr const char* Friends[]{"Tovik", "Gorvo", "Tansa", "Mirel"};
} // namespace

Node* placeMiniature(int number, Node& parent, bool isEarned) {
    Node* small =
        CertificatesManager::definitionOf(number) ? spawn("Templates/Certificates/Miniature", parent) : nullptr;
    if (!small) return nullptr;
    Picture& paper = small->need<Picture>();
    paper.setImage("Texture/Certificates/Small/" + std::to_string(number));
    paper.setGrey(!isEarned);
    Figure& host = small->need<Figure>("Friend");
    host.setFigure(Friends[std::size_t(number - 1) % std::size(Friends)]);
    host.play("Certificate/Cheer", true);
    host.node().setActive(isEarned);
    return small;
}

void writeTask(Text& text, int number, bool isEarned) {
    LocalizationExtention::setTextWithID(text, "Math_Task_" + std::to_string(number) + (isEarned ? "_End" : "_Start"));
    ArabicLanguageController::SetTablenamelocalization(text, currentLanguage());
}

} // namespace abacoro::rewards
