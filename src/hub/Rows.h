// How the games of a group are shared out over the rows of the home screen.
#pragma once

namespace abacoro::hub {

// How many buttons stand in the first, second and third row.
struct Rows {
    int first = 0, second = 0, third = 0;
    friend bool operator==(const Rows&, const Rows&) = default;
};
Rows rowsOf(int buttons);

} // namespace abacoro::hub
