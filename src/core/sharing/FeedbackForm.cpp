#include "core/sharing/FeedbackForm.h"

#include "core/navigation/grownups/GrownUpTaps.h"
#include "data/Addresses.h"
#include "stage/base/Log.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro {
namespace {
constexpr float Blocks = 0.5f, PopSeconds = 0.3f, Idle = 0.5f;
const ComponentType<FeedbackForm> type{"FeedbackForm"};
} // namespace

void FeedbackForm::read(const Attributes& attributes) {
    address_ = attributes.text("address");
    path_ = attributes.text("path");
}

bool FeedbackForm::hasHost() const { return !address(address_).empty(); }

void FeedbackForm::created() {
    field_->changed.subscribe(*this, [this](const std::string&) { showSendButton(); });
    send_->clicked.subscribe(*this, &FeedbackForm::OnSendBtnClick);
    showSendButton();
}

void FeedbackForm::showSendButton() {
    send_->interactable = !isSending_ && field_->text().find_first_not_of(" \t\n") != std::string::npos;
    send_->node().setOpacity(send_->interactable ? 1 : Idle);
    sending_->setActive(isSending_);
}

void FeedbackForm::OnSendBtnClick() {
    if (!bouncesAtTap(send_->node(), Blocks, usualClick)) return;
    isSending_ = true;
    trouble_->setActive(false);
    showSendButton();
    const std::vector<Device::Field> form{{"feedback", field_->text()},
                                          {"appname", ProductName},
                                          {"language", language.empty() ? "EN" : language},
                                          {"appversion", Device::fact("version")},
                                          {"platform", PlatformName}};
    Device::request(*this, address(address_) + path_, form, [this](const Device::Answer& answer) { onAnswer(answer); });
}

void FeedbackForm::onAnswer(const Device::Answer& answer) {
    isSending_ = false;
    showSendButton();
    if (answer.ok()) return arrived.raise();
    log("the message to " + address_ + " was not taken: status " + std::to_string(answer.status));
    growIn(*trouble_, PopSeconds);
}

} // namespace abacoro
