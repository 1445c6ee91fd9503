// Measures the app as it runs on this machine, one `name value` a line. Each value comes from a fresh process, so that
// none pays for another.
//   first_picture_ms   from the start of the program to its first picture
//   memory_mb          of the home screen, less that of an empty window
//   frame_ms, draw_ms  of the heaviest screen there is: everything but drawing, and drawing
//   hour_of_play_s     an hour of taps and drags all over the app, without drawing
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "stage/base/Probe.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "stage/device/Storage.h"
#include "stage/paint/SdlPainter.h"
#include "stage/scene/World.h"

namespace {

using namespace stage;
using Watch = std::chrono::steady_clock;

constexpr float FrameTime = 1 / 60.f;
constexpr int Width = 1280, Height = 720;

double milliseconds(Watch::time_point since) {
    return std::chrono::duration<double, std::milli>(Watch::now() - since).count();
}

void pass(float seconds) {
    for (float t = 0; t < seconds; t += FrameTime) world().step(FrameTime);
}

// Until the pixels are really there, not only asked for.
void draw(SdlPainter& painter) {
    painter.begin(Width, Height, world().pixelsPerUnit());
    world().draw(painter);
    painter.end();
    painter.finish();
}

double residentMegabytes() {
    std::ifstream file("/proc/self/statm");
    double all = 0, resident = 0;
    file >> all >> resident;
    return resident * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

void openStage(const std::string& data) {
    Device::stayInside();
    Storage::open(data);
    Resources::open();
    world().seed(1);
    world().setScreen({Width, Height});
    Device::setScreen({Width, Height});
}

void ask(const char* word, std::string_view about) {
    if (const Probe::Answer* answer = Probe::find(word)) (*answer)(about);
}

// Runs a measurement in a process of its own and gives back the numbers it sent.
template <class Measure> std::vector<double> measured(Measure measure) {
    int ends[2];
    std::fflush(stdout);
    if (pipe(ends) != 0) return {};
    const pid_t child = fork();
    if (child == 0) {
        close(ends[0]);
        std::string data = (std::filesystem::temp_directory_path() / "bench-XXXXXX").string();
        if (!mkdtemp(data.data())) _exit(1);
        openStage(data);
        const std::vector<double> values = measure();
        std::filesystem::remove_all(data);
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

std::vector<double> memory(bool withHub) {
    SdlPainter painter;
    if (withHub) {
        ask("start", "hub");
        painter.setPatient(true);
        for (int i = 0; i < 5; ++i) {
            pass(1);
            draw(painter);
        }
    }
    draw(painter);
    return {residentMegabytes()};
}

std::vector<double> screen(const std::string& name) {
    SdlPainter painter;
    painter.setPatient(true);
    ask("start", "hub");
    pass(1);
    if (!name.empty()) ask("open", name);
    pass(1);
    draw(painter);
    double frames = 0, drawing = 0;
    constexpr int Count = 180;
    for (int i = 0; i < Count; ++i) {
        const auto begun = Watch::now();
        world().step(FrameTime);
        frames += milliseconds(begun);
        const auto stepped = Watch::now();
        draw(painter);
        drawing += milliseconds(stepped);
    }
    return {frames / Count, drawing / Count};
}

// A child that taps and drags whatever comes, and now and then leaves with the back key.
std::vector<double> hourOfPlay() {
    ask("start", "hub");
    const auto begun = Watch::now();
    std::mt19937 dice(1);
    const auto anywhere = [&dice] {
        const Vec2 size = world().canvasSize();
        return Vec2{(float(dice() % 1000) / 1000 - 0.5f) * size.x, (float(dice() % 1000) / 1000 - 0.5f) * size.y};
    };
    Input& input = world().input;
    for (int second = 0; second < 3600; second += 2) {
        if (second % 300 < 4) {
            input.keyDown("Back");
            input.keyUp("Back");
        }
        const Vec2 from = anywhere(), to = second % 4 ? anywhere() : from;
        input.press(0, from);
        for (int i = 1; i <= 30; ++i) {
            input.move(0, mix(from, to, float(i) / 30));
            world().step(FrameTime);
        }
        input.release(0);
        pass(1.5f);
    }
    return {milliseconds(begun) / 1000};
}

void print(const char* name, const std::vector<double>& values, std::size_t index = 0) {
    if (index < values.size())
        std::printf("%s %.2f\n", name, values[index]);
    else
        std::printf("%s failed\n", name);
    std::fflush(stdout);
}

} // namespace

int main(int count, char** words) {
    const bool one = count > 1;
    const auto wanted = [&](std::string_view name) { return !one || words[1] == name; };
    if (wanted("first_picture_ms")) {
        const auto begun = Watch::now();
        print("first_picture_ms", measured([begun] { return firstPicture(begun); }));
    }
    if (wanted("memory_mb")) {
        const auto empty = measured([] { return memory(false); }), hub = measured([] { return memory(true); });
        print("memory_mb", empty.empty() || hub.empty() ? hub : std::vector{hub[0] - empty[0]});
    }
    if (wanted("frame_ms") || wanted("draw_ms")) {
        Resources::open();
        std::vector<std::string> screens{""};
        for (const std::string& file : Resources::list("Templates/UIScreens", ".xml"))
            screens.push_back(std::filesystem::path(file).stem().string());
        Resources::close();
        std::vector<double> heaviest{0, 0};
        std::string names[2];
        for (const std::string& name : screens) {
            const std::vector<double> now = measured([&name] { return screen(name); });
            for (std::size_t i = 0; i < now.size(); ++i)
                if (now[i] > heaviest[i]) heaviest[i] = now[i], names[i] = name.empty() ? "hub" : name;
        }
        print("frame_ms", heaviest, 0);
        print("draw_ms", heaviest, 1);
        std::fprintf(stderr, "heaviest: %s, %s\n", names[0].c_str(), names[1].c_str());
    }
    if (wanted("hour_of_play_s")) print("hour_of_play_s", measured(hourOfPlay));
}
