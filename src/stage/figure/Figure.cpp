#include "stage/figure/Figure.h"

#include "stage/base/Log.h"
#include "stage/figure/FigurePlayer.h"
#include "stage/scene/Template.h"
#include "stage/sound/Sound.h"

namespace stage {

namespace {
const ComponentType<Figure> type{"Figure"};
}

Figure::Figure() = default;
Figure::~Figure() = default;

bool Figure::has(std::string_view clip) const {
    if (player_ && !player_->has(clip)) player_->renew(figureNamed(figure_)); // a pack may have brought it meanwhile
    return player_ && player_->has(clip);
}

float Figure::length(std::string_view clip) const { return has(clip) ? player_->length(clip) : 0; }

std::string_view Figure::current() const { return player_ ? player_->current() : std::string_view(); }

float Figure::scale() const { return height_ / player_->look().height(); }

void Figure::setFigure(std::string_view name) {
    figure_ = name;
    const auto data = figureNamed(name);
    player_ = data ? std::make_unique<FigurePlayer>(data) : nullptr;
    if (player_) player_->notice = [this](const FigureNotice& notice) { tell(notice); };
}

void Figure::setPlace(std::string_view place) {
    if (!player_) return;
    if (const float height = player_->look().heightAt(place); height > 0)
        height_ = height;
    else
        logOnce(figure_ + " has no place \"" + std::string(place) + "\"");
}

void Figure::tell(const FigureNotice& notice) {
    switch (notice.kind) {
    case FigureNotice::Kind::Started:
        return clipStarted.raise(notice.clip);
    case FigureNotice::Kind::Completed:
        return clipCompleted.raise(notice.clip);
    case FigureNotice::Kind::Interrupted:
        return clipInterrupted.raise(notice.clip);
    case FigureNotice::Kind::Event:
        return clipEvent.raise(notice.clip, notice.event);
    }
}

bool Figure::known(std::string_view clip) const {
    if (has(clip)) return true;
    logOnce(figure_ + " has no clip \"" + std::string(clip) + "\"");
    return false;
}

void Figure::play(std::string_view clip, bool loop) {
    if (known(clip)) player_->play(clip, loop);
}

Waiting Figure::playToEnd(std::string_view clip) {
    play(clip);
    return seconds(length(clip));
}

void Figure::playInTurn(const std::vector<std::string>& clips, bool loopsLast) {
    clear();
    for (const std::string& clip : clips) queue(clip, loopsLast && &clip == &clips.back());
}

void Figure::queue(std::string_view clip, bool loop) {
    if (known(clip)) player_->queue(clip, loop);
}

void Figure::setBase(std::string_view clip) {
    if (player_ && (clip.empty() || known(clip))) player_->setBase(clip);
}

void Figure::clear() {
    if (player_) player_->clear();
}

Vec2 Figure::point(std::string_view name) const {
    if (!player_) return {};
    if (const auto at = player_->point(name)) return *at * scale();
    logOnce(figure_ + " has no point \"" + std::string(name) + "\"");
    return {};
}

void Figure::place(std::string_view prop, Vec2 at) {
    if (player_ && !player_->place(prop, at / scale())) logOnce(figure_ + " has no prop \"" + std::string(prop) + "\"");
}

void Figure::release(std::string_view prop) {
    if (player_) player_->place(prop, std::nullopt);
}

void Figure::read(const Attributes& attributes) {
    setFigure(attributes.text("figure"));
    if (!player_) return;
    height_ = attributes.number("height", height_);
    if (attributes.has("place")) setPlace(attributes.text("place"));
    setBase(attributes.text("base"));
    const std::string clip = attributes.text("clip", "Idle");
    if (has(clip))
        player_->play(clip, attributes.yes("loop"));
    else
        attributes.complain(figure_ + " has no clip \"" + clip + "\"");
}

void Figure::copied(const Component& original) {
    const auto& from = static_cast<const Figure&>(original);
    if (figure_ != from.figure_) setFigure(from.figure_);
    height_ = from.height_;
    if (player_ && from.player_) player_->resume(*from.player_);
}

void Figure::deactivated() {
    stood_.reset();
    if (player_) player_->hide();
}

void Figure::animate(float seconds) {
    if (!player_) return;
    const Affine& here = node().toCanvas();
    player_->carry(stood_ ? -here.inverse()(*stood_).x / scale() : 0, seconds);
    stood_ = here({});
    player_->advance(seconds);
}

void Figure::draw(Painter& painter, const Affine& place, Color tint) {
    // A clip may lead it away from its node, though not by a whole screen.
    if (!player_ || painter.sight(place.around(node().rect())) > Painter::Sight::Near) return;
    if (const auto loudness = sounds().voiceOf(figure_)) player_->speak(*loudness);
    player_->draw(painter, place * Affine::placed({}, 0, {scale(), scale()}), tint);
}

} // namespace stage
