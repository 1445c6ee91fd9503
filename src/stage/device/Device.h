// Everything outside the app: what the device is, and what it is asked to do.
//
// What the device is are facts, texts under the names below. Each has its natural answer and can be set from outside,
// which is how tests make the network go or the storage full. What it is asked to do is done by the desktop, and
// written to a record first.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/base/Object.h"

namespace stage {

class Device {
public:
    // The answer set from outside, else the natural one; empty for a name that is none.
    //   language    "en"          the first of the system's languages
    //   country     "GB"
    //   network     "on", "off"
    //   wifi        "on", "off"   off: there is only mobile data
    //   storage     "51200"       free megabytes
    //   keyboard    "off"         on: the app is driven by a keyboard, without touches
    //   car         "off"         on: it is shown on a car's display
    //   level       "34"          version of the system's interfaces; 23 and below lack some features
    //   smallest    "800"         the shorter side of the screen, in points of a 160th of an inch
    //   split       "off"         on: shares the screen with another app
    //   notch       "0 0 0 0"     pixels at the left, top, right and bottom that are hidden or rounded off
    //   model       "desktop"
    //   system      "Linux 6.1"   its name and version
    //   reviews     "off"         on: the store has a sheet that asks for a rating; so it is without the outside world
    //   version     "1.0"         of the app
    //   installed   ""            packages of other apps that are there, parted by blanks
    //   packs       "stored"      stored: all content packs are on the device; remote: they have to be fetched
    //   delivery    "ok"          what becomes of a pack that is fetched; see Delivery.h
    //   consent     "yes"         the answer of whoever is asked about mobile data: yes, no, none
    //   unlock      "off"         on: one finished level earns a certificate, for trying them out
    //   addresses   ""            a file of outside addresses that takes the place of the app's own
    //   errands     "taken"       without the outside world: refused, and there is no printer nor any program
    //   http        "200"         without the outside world: the status of every answer, and its text after a blank
    static std::string fact(std::string_view name);
    static bool isOn(std::string_view name);
    static int number(std::string_view name);
    // False if there is no fact of this name.
    static bool setFact(std::string_view name, std::string_view value);
    static std::vector<std::string> factNames();

    // Nothing leaves the app any more: every call is only recorded. For tests.
    static void stayInside();
    static bool staysInside();

    // These five errands return at once. Who wants to know whether the desktop had a program or printer that took it
    // is told in a later frame, unless it has been destroyed by then: {*this, [this](bool taken) { … }}. A refusal
    // gives a line in the log.
    struct Then {
        Ref<Object> owner;
        std::function<void(bool taken)> tell;
    };
    // Opens a web, store or mail address in the program that the desktop has for it; anything else is refused.
    static void openLink(const std::string& address, Then then = {}, const std::string& app = {}); // as in a parcel
    // A text goes out as a new mail, a file into the user's pictures, where its folder is opened.
    static void shareText(const std::string& title, const std::string& text, Then then = {},
                          const std::string& app = {}); // as in a parcel
    struct Parcel {
        std::string title, file;
        std::string subject = {}, text = {}; // are put beside the file, to be pasted
        std::string app = {};                // the package that it is meant for; a desktop only records it
    };
    static void shareFile(const Parcel& parcel, Then then = {});
    enum class Paper { Portrait, Landscape };
    static void print(const std::string& file, const std::string& title, Paper paper, Then then = {});
    static void launch(const std::string& package, Then then = {}); // another app, if it is installed
    static void vibrate(int milliseconds);
    // The store's own sheet that asks for a rating. A desktop has none, so it only stands in the record.
    static void showReviewSheet();
    static bool isInstalled(std::string_view package);

    struct Answer {
        int status = 0; // 0 if there was no answer at all
        std::string text;
        bool ok() const { return status >= 200 && status < 300; }
    };
    struct Field {
        std::string name, value;
    };
    // Sends a form, or asks for the address if there are no fields. HTTPS only, but for this very machine. The answer
    // comes in a later frame, unless the one who asked has been destroyed by then.
    static void request(Object& owner, const std::string& address, const std::vector<Field>& form,
                        std::function<void(Answer)> done);
    static bool mayAsk(const std::string& address); // by that rule; a line in the log if not
    static Answer answerInside();                   // what tests hear instead of the outside world
    // Once a frame: hands over the answers that have come, and tells how errands went.
    static void step();

    // One line a call, such as "link https://example.org" or "launch org.example.letters", the oldest first.
    static const std::vector<std::string>& record();
    static void note(std::string line);
};

} // namespace stage
