// The words of a play that let the random player play.
#include <unistd.h>

#include <filesystem>

#include "RandomPlayer.h"
#include "Robot.h"

namespace robot {

void Robot::roam(Line& line) {
    if (!player_) player_ = std::make_unique<RandomPlayer>(*this);
    if (line.takeIf("past")) {
        while (!line.atEnd()) player_->glimpse(line.take("the template").text());
        return;
    }
    const bool opensUnseen = line.takeIf("unseen");
    const auto seconds = line.take("the number of seconds").number();
    if (!seconds || *seconds < 0) throw Failure{"wants a number of seconds"};
    const bool draws = line.takeIf("drawn");
    const bool tells = line.takeIf("aloud");
    line.finish();
    player_->tell = tells ? print_ : nullptr;
    player_->draw = nullptr;
    if (draws)
        player_->draw = [this] {
            paint();
            painter().end();
        };
    try {
        opensUnseen ? player_->roamUnseen(*seconds) : player_->roam(*seconds);
    } catch (const Failure&) {
        for (const std::string& act : player_->lastActs()) print_("  " + act);
        const auto file = std::filesystem::temp_directory_path() / ("roam-" + std::to_string(getpid()) + ".png");
        paint();
        save(file);
        print_("  the screen is in " + file.string());
        throw;
    }
}

void Robot::roamed(Line& line) {
    const bool wantsAll = line.takeIf("everywhere");
    line.finish();
    if (!player_) throw Failure{"nobody has roamed yet"};
    if (wantsAll) {
        std::string list;
        for (const std::string& screen : player_->unseen()) list += " " + screen;
        if (!list.empty()) throw Failure{"it has not seen" + list};
        return;
    }
    for (const std::string& screen : player_->seen()) print_("seen " + screen);
    for (const std::string& screen : player_->unseen()) print_("unseen " + screen);
    for (const auto& [game, count] : player_->rounds()) print_("rounds " + game + " " + std::to_string(count));
}

} // namespace robot
