// A sum or difference of two numbers, as games ask it.
#pragma once

#include <string>
#include <vector>

namespace abacoro {

struct Equation {
    int first = 0, second = 0;
    char sign = '+'; // or '-'

    bool adds() const { return sign == '+'; }
    int result() const { return adds() ? first + second : first - second; }
    std::vector<std::string> tokens() const; // "3", "+", "2", "=", "5"
    std::string text() const;                // "3 + 2 = 5"
    friend bool operator==(const Equation&, const Equation&) = default;
};

// The child has solved it: it goes into the report that grown-ups read, with the number of wrong tries.
void report(const Equation& solved, const std::string& modeName, int retries);

} // namespace abacoro
