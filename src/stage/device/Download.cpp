#include "stage/device/Download.h"

#include <algorithm>

#include "stage/base/Log.h"
#include "stage/device/Device.h"
#include "stage/device/Storage.h"
#include "stage/device/Transfer.h"

namespace stage {

Download::Download(const std::string& address, const std::string& document) : address_(address), document_(document) {
    Device::note("download " + address);
    if (!Device::mayAsk(address))
        state_ = State::Failed;
    else if (!Device::staysInside())
        transfer_ = std::make_unique<Transfer>(address, Storage::folder() + "/" + document);
}
Download::~Download() = default;

Download::State Download::step() {
    if (state_ != State::Running) return state_;
    if (!transfer_) return stepInside(), state_;
    transfer_->step();
    progress_ = transfer_->progress;
    if (!transfer_->error.empty())
        fail(transfer_->error);
    else if (transfer_->done)
        state_ = State::Done, progress_ = 1;
    return state_;
}

void Download::stepInside() {
    const Device::Answer answer = Device::answerInside();
    if (!answer.ok()) return fail("status " + std::to_string(answer.status));
    progress_ = std::min(1.f, progress_ + 0.0167f);
    if (progress_ == 1) state_ = Storage::writeDocument(document_, answer.text) ? State::Done : State::Failed;
}

void Download::fail(const std::string& why) {
    log(address_ + " was not fetched: " + why);
    transfer_.reset();
    state_ = State::Failed;
}

} // namespace stage
