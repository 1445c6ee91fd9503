// One line of a play, cut into its words.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace robot {

// A line that cannot be done, or does not hold. The text says what was there instead.
struct Failure {
    std::string what;
};

// A word as it stands in the line. Quotes keep blanks together; `\"` inside them stands for a quote.
struct Word {
    std::string raw;
    std::size_t begin; // in the line

    std::string text() const;            // without the quotes
    std::optional<float> number() const; // only of a word without quotes
};

class Line {
public:
    // A word that begins with "#" begins a comment.
    explicit Line(std::string text);

    const std::string& text() const { return whole_; }
    bool isEmpty() const { return words_.empty(); }
    std::string command() const { return words_.front().raw; }

    // ---- the words behind the command, one after the other
    bool atEnd() const { return next_ == words_.size(); }
    const Word& take(const char* what); // fails, naming what is missing
    // Takes the word if it is the next one.
    bool takeIf(std::string_view keyword);
    // Two plain numbers.
    bool atPoint() const;
    // Everything that is left, as it stands; quotes around the whole of it are removed.
    std::string takeRest(const char* what);
    // `in 10` at the end of the line, if it is there; taken off at once, so this comes first.
    float takeSeconds(float otherwise = 0);
    // Fails if something is left.
    void finish() const;

private:
    void trim();

    std::string whole_, all_; // all: without what was taken off the end
    std::vector<Word> words_;
    std::size_t next_ = 1;
};

} // namespace robot
