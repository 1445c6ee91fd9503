// What the painting components put on the screen, read back pixel by pixel, and what they keep in memory.
#include "OnStage.h"
#include "stage/paint/SdlPainter.h"
#include "stage/scene/Capture.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Picture.h"
#include "stage/widgets/PixelPicture.h"
#include "stage/widgets/ViewWatch.h"
#include "unit/Logged.h"

using namespace stage;
using namespace std::literals;

namespace {

using Pixel = Bitmap::Pixel;
constexpr Pixel White, Red{255, 0, 0};

// Knows which pictures are held, and counts what is drawn.
struct CountingPainter : SdlPainter {
    TextureRef picture(std::string_view path) override {
        TextureRef texture = SdlPainter::picture(path);
        held[std::string(path)] = texture;
        return texture;
    }
    void quad(const TextureRef& texture, const Rect& source, const Rect& target, const Affine& place,
              Color tint) override {
        ++quads;
        SdlPainter::quad(texture, source, target, place, tint);
    }
    std::map<std::string, std::weak_ptr<Texture>> held;
    int quads = 0;
};

struct Pictures : OnStage {
    void SetUp() override {
        Capture::painter = [this]() -> SdlPainter& { return painter; };
    }
    void TearDown() override {
        Capture::painter = nullptr;
        OnStage::TearDown();
    }
    Bitmap seen(Node& node) {
        frames(1);
        return Capture::of(node, 1).value();
    }
    CountingPainter painter;
};

TEST_F(Pictures, APaintingIsShownAsItChangesAndSurvivesItsFile) {
    root.setSize({8, 8});
    PixelPicture& painting = root.add<PixelPicture>();
    painting.change() = Bitmap(8, 8);
    EXPECT_EQ(seen(root).at(6, 1), White);
    painting.change().at(6, 1) = Red;
    EXPECT_EQ(seen(root).at(6, 1), Red);

    const std::string file = painting.bitmap().png().value();
    EXPECT_TRUE(std::ranges::equal(Bitmap::from(file, "whole").value().bytes(), painting.bitmap().bytes()));
    EXPECT_FALSE(Bitmap::from(file.substr(0, 40), "torn.png"));
    EXPECT_TRUE(logged({"torn.png"}));
    const auto webp = "\x52\x49\x46\x46\x1C\x00\x00\x00\x57\x45\x42\x50\x56\x50\x38\x4C\x10\x00\x00\x00\x2F\x01"
                      "\x40\x00\x00\x07\x50\xC0\xFE\x47\xFF\x03\x11\xD1\xFF\x00"sv;
    EXPECT_EQ(Bitmap::from(webp, "orange.webp").value().at(1, 1), (Pixel{255, 128, 0}));
}

TEST_F(Pictures, ACaptureHoldsOneNodeWhereverItLies) {
    Node& sheet = root.addChild("sheet");
    sheet.setAnchored({5000, 300});
    sheet.setSize({200.4f, 100}); // a pixel that is only begun is left out
    sheet.setScale(0.4f);
    Node& window = sheet.addChild("window");
    window.setAnchored({50, 0});
    window.clips = true;
    window.addChild("larger").add<Picture>().tint = {1, 0, 0};
    window.child(0).setSize({900, 900});
    sheet.copy(root).need<Picture>("window/larger").tint = {0, 0, 1}; // right in front of it
    frames(1);
    const Bitmap file = Bitmap::from(Capture::of(sheet, 2).value().jpg().value(), "sheet.jpg").value();
    ASSERT_EQ(std::pair(file.width(), file.height()), std::pair(400, 200));
    EXPECT_GT(file.at(180, 100).g, 245);
    EXPECT_GT(file.at(220, 100).r, 245);
    EXPECT_LT(file.at(220, 100).b, 10);
}

TEST_F(Pictures, GreyKeepsTheShapeAndTilesRun) {
    Picture& picture = root.add<Picture>();
    picture.setImage("Texture/UI/tile_red");
    picture.takeImageSize();
    const int middle = int(picture.imageSize().x / 2);
    const Pixel face = seen(root).at(middle, 60);
    picture.setGrey(true);
    const Bitmap grey = seen(root);
    EXPECT_EQ(grey.at(middle, 60).r, grey.at(middle, 60).b);
    EXPECT_EQ(grey.at(0, 0), White);
    picture.setGrey(false);
    picture.fit = Picture::Fit::Tile;
    picture.offset = {-14.5f, 0};
    EXPECT_EQ(seen(root).at(0, 60), face);
    EXPECT_EQ(seen(root).at(middle, 0), White) << "two round corners meet here";
}

TEST_F(Pictures, ASpotlightDarkensAllButItsNode) {
    root.setSize({1136, 640});
    spawn("Templates/Stage/Spotlight", root);
    const Bitmap screen = seen(root);
    EXPECT_EQ(screen.at(868, 220), White);
    for (const auto& [x, y] : {std::pair(0, 0), {1135, 639}, {0, 220}, {868, 639}, {765, 165}})
        EXPECT_LT(screen.at(x, y).r, 100) << x << " " << y;
}

TEST_F(Pictures, OfALongSceneOnlyWhatIsNearIsKept) {
    const std::string names[] = {"Texture/UI/tile_red", "Texture/UI/tile_blue", "Texture/UI/tile_pink"};
    const float places[] = {0, 1500, 4000};
    for (int i = 0; i < 3; ++i) {
        root.addChild("prop").add<Picture>().setImage(names[i]);
        root.child(i).setAnchored({places[i], 0});
    }
    ViewWatch& watch = root.child(2).add<ViewWatch>();
    std::string told;
    watch.changed.subscribe(watch, [&](bool inView) { told += inView ? "came " : "went "; });
    const auto heldAt = [&](float x) {
        root.setAnchored({-x, 0});
        frames(1);
        painter.quads = 0;
        painter.begin(1136, 640, 1);
        world().draw(painter);
        painter.end();
        EXPECT_EQ(painter.quads, 1) << x;
        std::string held;
        for (const std::string& name : names) held += painter.held[name].expired() ? '-' : '#';
        return held;
    };
    EXPECT_EQ(heldAt(0), "##-");
    EXPECT_EQ(heldAt(1900), "##-") << "a little more than a screen behind, it is not let go yet";
    EXPECT_EQ(heldAt(4000), "--#");
    EXPECT_EQ(heldAt(1500), "##-");
    EXPECT_EQ(told, "came went ");
}

} // namespace
