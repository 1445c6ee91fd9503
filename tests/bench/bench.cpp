// Measures the app as it runs on this machine, one `name value` a line. Each value comes from a fresh process, so that
// none pays for another.
// docs/robot.md tells what the values mean. `bench NAME` measures one, `bench screens` prints a row for each screen.
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <thread>

#include "Aids.h"
#include "Allocations.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "robot/Robot.h"
#include "stage/base/Probe.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "stage/paint/SdlPainter.h"
#include "stage/scene/Capture.h"
#include "stage/scene/World.h"
#include "stage/widgets/Layout.h"

namespace {

using namespace stage;
using Watch = std::chrono::steady_clock;

using robot::FrameTime;
constexpr Vec2 Tablet{1280, 800}, Large{1920, 1080};
const std::string Hub = "MainScreen";

double milliseconds(Watch::time_point since) {
    return std::chrono::duration<double, std::milli>(Watch::now() - since).count();
}

// Counts the processor's time, so that other programs on the machine hardly change it: all that this thread has worked,
// and the work of the others (painting in software, reading pictures) spread over the cores.
class Stopwatch {
public:
    double milliseconds() const { return now() - begun_; }

private:
    static double now() {
        static const double cores = std::thread::hardware_concurrency();
        const double own = worked(CLOCK_THREAD_CPUTIME_ID);
        return own + (worked(CLOCK_PROCESS_CPUTIME_ID) - own) / cores;
    }
    static double worked(clockid_t who) {
        timespec time{};
        clock_gettime(who, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    }
    double begun_ = now();
};

// Until the pixels are really there, not only asked for.
void draw(SdlPainter& painter) {
    painter.begin(int(world().screen().x), int(world().screen().y), world().pixelsPerUnit());
    world().draw(painter);
    painter.end();
    painter.finish();
}

// "VmRSS:" is what the process holds now, "VmHWM:" the most that it ever has.
double megabytes(std::string_view which = "VmRSS:") {
    std::ifstream file("/proc/self/status");
    for (std::string word; file >> word && word != which;) {
    }
    double kilobytes = 0;
    file >> kilobytes;
    return kilobytes * 1024 / 1e6;
}

// Time passes, and often enough there is a picture for what is shown to be loaded and what is not to be let go.
void watch(SdlPainter& painter, int seconds) {
    for (int i = 0; i < 4 * seconds; ++i) {
        pass(0.25f);
        draw(painter);
    }
}

void ask(const char* word, std::string_view about) {
    if (const Probe::Answer* answer = Probe::find(word)) (*answer)(about);
}

void openStage(const std::string& data, Vec2 pixels) {
    Device::stayInside();
    Storage::open(data);
    Resources::open();
    world().seed(1);
    world().setScreen(pixels);
    ask("returning", "");
}

// Runs a measurement in a process of its own and gives back the numbers it sent.
template <class Measure> std::vector<double> measured(Measure measure, Vec2 pixels = Tablet) {
    int ends[2];
    std::fflush(stdout);
    if (pipe(ends) != 0) return {};
    const pid_t child = fork();
    if (child == 0) {
        close(ends[0]);
        std::vector<double> values;
        {
            const OwnFolder data;
            openStage(data, pixels);
            values = measure();
        }
        const auto size = values.size() * sizeof(double);
        _exit(write(ends[1], values.data(), size) == ssize_t(size) ? 0 : 1);
    }
    close(ends[1]);
    std::vector<double> values;
    for (double value; read(ends[0], &value, sizeof value) == sizeof value;) values.push_back(value);
    close(ends[0]);
    int status = 0;
    waitpid(child, &status, 0);
    return status == 0 ? values : std::vector<double>{};
}

std::vector<double> firstPicture(Watch::time_point begun) {
    SdlPainter painter;
    world().prefetch = [&painter](std::string_view path) { painter.prefetch(path); }; // as the window does
    ask("start", "");
    world().step(FrameTime);
    draw(painter);
    return {milliseconds(begun)};
}

// All that stand right in a folder of screens, of the app or of a pack; the hub is the first.
std::vector<std::string> allScreens() {
    namespace fs = std::filesystem;
    constexpr std::string_view Folder = "Templates/UIScreens";
    Resources::open();
    Resources::openBuiltPacks();
    std::vector<std::string> names{Hub};
    for (const fs::path file : Resources::list(Folder, ".xml")) {
        const bool isPart = !file.parent_path().string().ends_with(Folder) ||
                            Resources::read(file.string())->find('{') != std::string::npos;
        if (!isPart && file.stem() != Hub) names.push_back(file.stem());
    }
    Resources::close();
    return names;
}

std::vector<double> emptyWindow() {
    SdlPainter painter;
    draw(painter);
    return {megabytes()};
}

// What lies beyond the window takes its memory only when it is scrolled to: to the far end and back.
void scrollThrough(SdlPainter& painter) {
    constexpr int Steps = 24;
    const auto found = world().canvas().allInChildren<ScrollView>();
    for (const Ref<ScrollView>& view : std::vector<Ref<ScrollView>>(found.begin(), found.end()))
        for (int i = 0; i <= 2 * Steps && view && view->isActive(); ++i) {
            const float part = 1 - std::abs(1 - float(i) / Steps);
            view->setPosition({part, 1 - part});
            pass(0.25f);
            draw(painter);
        }
}

enum Tour { AtFirst, Peak, AtLast };
// From the hub to each of these screens and back.
std::vector<double> tour(const std::vector<std::string>& screens) {
    SdlPainter painter;
    painter.setPatient(true);
    ask("start", "hub");
    watch(painter, 5);
    const double atFirst = megabytes();
    abacoro::StackManager& stack = abacoro::StackManager::Instance();
    for (const std::string& name : screens) {
        if (name == Hub) continue;
        ask("open", name);
        watch(painter, 4);
        scrollThrough(painter);
        while (stack.PeekScreen() && stack.GetPeekScreenName() != Hub) stack.closeTop();
        abacoro::GameUIController::Instance().EnableMainMenu();
        stack.EventFireForScreenChange();
        watch(painter, 2);
    }
    if (!screens.empty()) watch(painter, 30);
    return {atFirst, megabytes("VmHWM:"), megabytes()};
}

enum Column { Frame, Draw, Open, Allocations };
std::vector<double> screen(const std::string& name) {
    constexpr int OpeningFrames = 90, LongestStartUp = 1800, Frames = 180;
    SdlPainter painter;
    world().prefetch = [&painter](std::string_view path) { painter.prefetch(path); };
    // The hub opens as it does for a child: out of the start-up scene.
    ask("start", name == Hub ? "" : "hub");
    watch(painter, name == Hub ? 1 : 4);
    std::vector<double> row{0, 0, 0, 1e9};
    for (int i = 0; i < OpeningFrames || (world().find("StartUpScene") && i < LongestStartUp); ++i) {
        const Stopwatch begun;
        if (i == 0 && name != Hub) ask("open", name);
        world().step(FrameTime);
        draw(painter);
        row[Open] = std::max(row[Open], begun.milliseconds());
    }
    painter.setPatient(true);
    watch(painter, 3);
    for (int i = 0; i < Frames; ++i) {
        const long before = bench::allocations();
        const Stopwatch begun;
        world().step(FrameTime);
        row[Frame] += begun.milliseconds() / Frames;
        row[Allocations] = std::min(row[Allocations], double(bench::allocations() - before));
        const Stopwatch stepped;
        draw(painter);
        row[Draw] += stepped.milliseconds() / Frames;
    }
    return row;
}

std::vector<double> hourOfPlay() {
    ask("start", "hub");
    robot::Robot robot([](const std::string& text) { std::puts(text.c_str()); });
    robot::Line line("roam 3600");
    // The player may print a page. That is drawing, of nine million pixels: its frame is told apart.
    struct Clerk : Component {};
    Clerk& clerk = world().canvas().add<Clerk>();
    std::vector<double> pages;
    Capture::painter = [&, painter = Capture::painter]() -> SdlPainter& {
        clerk.call("drawn", 0, [&pages, since = Stopwatch()] { pages.push_back(since.milliseconds() / 1000); });
        return painter();
    };
    const Stopwatch begun;
    try {
        robot.run(line);
    } catch (const robot::Failure& failure) {
        std::fprintf(stderr, "bench: %s\n", failure.what.c_str());
        return {};
    }
    const double drawing = std::accumulate(pages.begin(), pages.end(), 0.0);
    std::fprintf(stderr, "besides %.2f s for drawing %zu pages to print:\n", drawing, pages.size());
    return {begun.milliseconds() / 1000 - drawing};
}

bool hasFailed = false;

// One of the values of a measurement, less what is there anyway.
void print(const char* name, const std::vector<double>& values, std::size_t index = 0, double less = 0) {
    if (index < values.size())
        std::printf("%s %.2f\n", name, values[index] - less);
    else
        std::printf("%s failed\n", name);
    hasFailed = hasFailed || index >= values.size();
}

void printMemory() {
    const auto empty = measured(emptyWindow);
    print("memory_mb", empty.empty() ? empty : measured([] { return tour({}); }), AtFirst,
          empty.empty() ? 0 : empty[0]);
}

void printPeakMemory(const std::vector<std::string>& screens) {
    const auto empty = measured(emptyWindow, Large);
    const auto toured = measured([&screens] { return tour(screens); }, Large);
    if (empty.empty() || toured.empty()) return print("peak_memory_mb", {});
    print("peak_memory_mb", toured, Peak, empty[0]);
    print("kept_memory_mb", toured, AtLast, toured[AtFirst]);
}

void printScreens(const std::vector<std::string>& screens, bool eachInARow) {
    const char* const names[] = {"frame_ms", "draw_ms", "open_ms", "allocations"};
    if (eachInARow) std::printf("%-40s %9s %9s %9s %12s\n", "screen", names[0], names[1], names[2], names[3]);
    std::vector<double> worst(std::size(names));
    std::vector<std::string> where(std::size(names), Hub);
    for (const std::string& name : screens) {
        const std::vector<double> row = measured([&name] { return screen(name); });
        if (row.empty())
            print(name.c_str(), row);
        else if (eachInARow)
            std::printf("%-40s %9.3f %9.2f %9.1f %12.0f\n", name.c_str(), row[Frame], row[Draw], row[Open],
                        row[Allocations]);
        for (std::size_t i = 0; i < row.size(); ++i)
            if (row[i] > worst[i]) worst[i] = row[i], where[i] = name;
    }
    for (std::size_t i = 0; i < worst.size() && !eachInARow; ++i) {
        print(names[i], worst, i);
        std::fflush(stdout);
        std::fprintf(stderr, "  on %s\n", where[i].c_str());
    }
}

} // namespace

int main(int count, char** words) {
    // As ./play starts the app. The C library reads this before main.
    if (setenv("GLIBC_TUNABLES", "glibc.malloc.hugetlb=1", 0) == 0 && !std::getenv("BENCH")) {
        setenv("BENCH", "1", 1);
        execv("/proc/self/exe", words);
    }
    const std::string_view one = count > 1 ? words[1] : "";
    bool isKnown = one == "screens";
    const auto wanted = [&](std::initializer_list<std::string_view> names) {
        const bool is = one.empty() || std::ranges::count(names, one) > 0;
        isKnown = isKnown || is;
        return is;
    };
    const auto screens = [&] { return count > 2 ? std::vector<std::string>(words + 2, words + count) : allScreens(); };
    if (one == "screens") printScreens(screens(), true);
    if (wanted({"first_picture_ms"}))
        print("first_picture_ms", measured([begun = Watch::now()] { return firstPicture(begun); }));
    if (wanted({"memory_mb"})) printMemory();
    if (wanted({"peak_memory_mb", "kept_memory_mb"})) printPeakMemory(screens());
    if (wanted({"frame_ms", "draw_ms", "open_ms", "allocations"})) printScreens(allScreens(), false);
    if (wanted({"hour_of_play_s"})) print("hour_of_play_s", measured(hourOfPlay));
    if (!isKnown) std::fprintf(stderr, "bench: there is no value %s\n", words[1]);
    return isKnown && !hasFailed ? 0 : 1;
}
