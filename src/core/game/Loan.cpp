#include "core/game/Loan.h"

#include "stage/scene/Node.h"
#include "stage/scene/Tween.h"

namespace abacoro {

void Loan::begin(Node& figure, Node& to, std::function<void()> goHome) {
    stopTweens(figure);
    figure.setParent(to, Node::Keep::LocalPlace);
    Loan* loan = nullptr;
    for (const auto& component : to.components())
        if (Loan* other = dynamic_cast<Loan*>(component.get()); other && other->figure_ == &figure) loan = other;
    if (!loan) loan = &to.add<Loan>();
    loan->figure_ = figure;
    loan->goHome_ = std::move(goHome);
}

void Loan::deactivated() {
    if (figure_ && figure_->isInside(node())) goHome_();
}

} // namespace abacoro
