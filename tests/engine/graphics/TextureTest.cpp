/*
 * Checks the way of a picture from its file to the screen: finding and decoding PNG, JPEG and SVG,
 * drawing at many sizes, letting go of unused pixels, keeping finished drawings on disk, and
 * loading a scene beside a running one. The tests write their files, mostly before Start(), and
 * then compare pixels taken from textures or from painter.ReadPixels(). Where a test sets
 * background.isAwaited to false, results arrive some time later, and FinishSome() or RunFrame()
 * has to bring them in.
 */
#include "engine/core/Background.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/DrawnPictures.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "tests/support/Rounds.h"
#include "tests/support/SceneTest.h"
#include <random>
#include <thread>

using namespace engine;

namespace
{

class TextureTest : public SceneTest
{
protected:
    // Red grows with x and green with y, while blue stays 40 and alpha 255, so a swapped axis or
    // channel shows. The division is in whole numbers: at 64 x 32 the pixel (32, 16) gets 32 * 255
    // / 64 = 127 for both, and the last column ends at 251, not 255.
    static Picture MakeGradient(int width, int height)
    {
        Picture picture{width, height, {}};
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                for (const int part : {x * 255 / width, y * 255 / height, 40, 255})
                    picture.pixels.push_back(static_cast<std::uint8_t>(part));
            }
        }
        return picture;
    }
};

} // namespace

TEST_F(TextureTest, PicturesOfEveryKindAreFoundByName)
{
    const Picture gradient = MakeGradient(64, 32);
    WriteFile("pictures/sky.png", EncodePng(gradient));
    WriteFile("pictures/photo.jpg", EncodeJpeg(gradient));
    // The lower half is blue with alpha 0x80, which is 128 / 255 or about 0.5.
    WriteFile("pictures/door.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 60">
        <rect width="30" height="30" fill="#ff0000"/><rect y="30" width="30" height="30" fill="#0000ff80"/></svg>)");
    Start();

    const auto* sky = resources.Load<Texture>("sky");
    ASSERT_TRUE(sky);
    EXPECT_EQ(sky->GetPixels(), gradient.pixels);

    const auto* photo = resources.Load<Texture>("photo");
    ASSERT_TRUE(photo);
    EXPECT_EQ(photo->GetWidth(), 64);
    // JPEG loses detail, so unlike the PNG above it is compared with a tolerance.
    EXPECT_NEAR(photo->GetPixel(32, 16).r, 0.5f, 0.03f);

    const auto* door = resources.Load<Sprite>("pictures/door");
    ASSERT_TRUE(door);
    // The sprite was asked for with its folder and the texture without it, yet both have to lead
    // to the same object.
    EXPECT_EQ(door->texture, resources.Load<Texture>("door"));
    // The 30 x 60 of the viewBox become 0.3 x 0.6, a hundred pixels to one unit.
    EXPECT_EQ(door->GetPlace().Size(), Vector2(0.3f, 0.6f));
    EXPECT_EQ(door->texture->GetPixel(5, 5), Color::Red);
    EXPECT_NEAR(door->texture->GetPixel(5, 50).a, 0.5f, 0.01f);
    // Blue stays at its full value although the pixel is half clear: colors aren't multiplied by
    // their alpha.
    EXPECT_EQ(door->texture->GetPixel(5, 50).b, 1);
}

TEST_F(TextureTest, ABrokenPictureIsReportedAndNothingElse)
{
    const std::string png = EncodePng(MakeGradient(64, 64)), jpeg = EncodeJpeg(MakeGradient(64, 64));
    std::string hugePng = png;
    // A PNG keeps its width in bytes 16 to 19 and its height in bytes 20 to 23, highest byte
    // first. With 0x7F in front, 64 becomes 0x7F000040.
    hugePng[16] = hugePng[20] = 0x7F; // two thousand million pixels on each side
    const std::vector<std::pair<std::string, std::string>> files = {
        {"cut.png", png.substr(0, png.size() / 2)},
        {"huge.png", hugePng},
        {"short.jpg", jpeg.substr(0, 30)},
        {"text.png", "Hello"},
        {"empty.jpg", ""},
        {"open.svg", "<svg"},
        {"sizeless.svg", R"(<svg xmlns="http://www.w3.org/2000/svg"/>)"},
        {"huge.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="1e9" height="1e9"/>)"}};
    for (const auto& [name, content] : files)
        WriteFile("broken/" + name, content);
    Start();

    LogCapture log;
    // What begins like a picture is found out later.
    EXPECT_EQ(resources.LoadAll<Texture>("broken").size(), 1u);
    // The first half of the file still holds the size, so the texture exists and fails only when
    // its pixels are needed. From then on it has to act as an empty picture: no pixels, and a
    // clear color for any place asked for.
    EXPECT_TRUE(resources.Load<Texture>("cut")->GetPixels().empty());
    EXPECT_EQ(resources.Load<Texture>("cut")->GetPixel(0, 0), Color::Clear);
    // Comes after the pixels of "cut" were asked for, since its fault may be found no earlier than
    // that.
    for (const auto& [name, content] : files)
        EXPECT_TRUE(log.Contains(name + "' can't be read: ")) << name;
}

TEST_F(TextureTest, ADrawingSeesNothingOutsideItsFolder)
{
    const std::string red = EncodePng({1, 1, {255, 0, 0, 255}});
    WriteFile("pictures/inside.png", red);
    // WriteFile starts in the "game" folder, so this lands beside it, in folder.path itself.
    WriteFile("../secret.png", red);
    // Ends inside the quotes of href; each file below adds its own path and closes the tags.
    const std::string start =
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><image width="9" height="9" href=")";
    WriteFile("pictures/good.svg", start + "inside.png\"/></svg>");
    // One step up leaves "pictures", the second leaves the game's folder.
    WriteFile("pictures/bad.svg", start + "../../secret.png\"/></svg>");
    WriteFile("pictures/worse.svg", start + "file://" + (folder.path / "secret.png").string() + "\"/></svg>");
    Start();

    EXPECT_EQ(resources.Load<Texture>("good")->GetPixel(4, 4), Color::Red);
    // A picture that is refused leaves a clear place, and the drawing around it still loads.
    EXPECT_EQ(resources.Load<Texture>("bad")->GetPixel(4, 4).a, 0);
    EXPECT_EQ(resources.Load<Texture>("worse")->GetPixel(4, 4).a, 0);
}

TEST_F(TextureTest, ADrawingStaysSharpWhenItIsDrawnLarge)
{
    // Clear on the left and white on the right, so the edge lies in the middle at every size.
    WriteFile("edge.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10">
        <rect x="5" width="5" height="10" fill="#ffffff"/></svg>)");
    Start();
    const auto* edge = resources.Load<Texture>("edge");
    for (const float size : {10, 70, 160})
    {
        painter.DrawRect(edge, {0, 0, size, size});
        const std::vector<std::uint8_t> pixels = painter.ReadPixels();
        const int middle = static_cast<int>(size / 2);
        // Looks at red in the top row, close to the edge on both sides. At size 160 these are the
        // pixels 78 and 81. Ten pixels stretched smoothly to 160 would blend from 72 to 88 and
        // give about 104 and 151 there, failing both limits.
        EXPECT_LT(pixels[4 * (middle - 2)], 20) << size;
        EXPECT_GT(pixels[4 * (middle + 1)], 235) << size;
        painter.Present();
    }
    // Drawing it large mustn't change the size that the game sees.
    EXPECT_EQ(edge->GetWidth(), 10);
}

TEST_F(TextureTest, ADrawingIsDrawnAnewBesideTheGame)
{
    WriteFile("edge.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10">
        <rect x="5" width="5" height="10" fill="#ffffff"/></svg>)");
    Start();
    // Drawing no longer waits for the sharper picture, so the first try has to make do with a
    // blurred one.
    background.isAwaited = false;
    const auto* edge = resources.Load<Texture>("edge");
    const auto isSharp = [&]
    {
        // Pixel 78 of the top row lies just left of the edge at 80, where a stretched picture is
        // already grey.
        painter.DrawRect(edge, {0, 0, 160, 160});
        const bool isSharp = painter.ReadPixels()[4 * 78] < 20;
        painter.Present();
        return isSharp;
    };
    EXPECT_FALSE(isSharp());
    // Each round draws again and then takes in finished work. The loop has no other end, so a
    // sharp picture that never comes would hang the test.
    while (!isSharp())
        background.FinishSome();
}

TEST_F(TextureTest, PicturesThatNobodyUsesLeaveTheMemory)
{
    const auto write = [this](std::uint8_t shade)
    {
        // The large one takes 300 * 300 * 4 = 360000 bytes, the small one 3600. Only the first is
        // worth letting go.
        for (const auto& [name, side] : {std::pair("large", 300), std::pair("small", 30)})
        {
            const std::vector<std::uint8_t> pixels(static_cast<std::size_t>(side) * side * 4, shade);
            WriteFile(std::string(name) + ".png", EncodePng({side, side, pixels}));
        }
    };
    write(100);
    Start();
    // Held to the end of the test, which doesn't keep the pixels in memory: only use does.
    const Ref<Sprite> sprite = resources.Load<Sprite>("large");
    const auto* large = resources.Load<Texture>("large");
    const auto* small = resources.Load<Texture>("small");
    const auto shadeOf = [](const Texture* texture) { return texture->GetPixels()[0]; };
    EXPECT_EQ(shadeOf(large), 100);
    EXPECT_EQ(shadeOf(small), 100);

    // What is read anew shows the file as it is now.
    write(200);
    // A call spares what was used since the call before. Reading the shade is a use too, so each
    // check below also protects the pixels from the next call.
    Texture::LetGoUnused();
    EXPECT_EQ(shadeOf(large), 100) << "it was used until now";
    Texture::LetGoUnused();
    // The call before has used up the protection of the last check, so only this request can save
    // the pixels from the next one.
    resources.Load<Sprite>("large");
    Texture::LetGoUnused();
    EXPECT_EQ(shadeOf(large), 100) << "its sprite was asked for";

    // The first call still spares them because of the check above; the second finds no use in
    // between and lets them go.
    Texture::LetGoUnused();
    Texture::LetGoUnused();
    EXPECT_EQ(large->GetWidth(), 300);
    EXPECT_EQ(shadeOf(large), 200);
    EXPECT_EQ(shadeOf(small), 100) << "not worth it";
    // Only the pixels went. The texture object is the same, so pointers to it stay valid.
    EXPECT_EQ(sprite->texture, large);
}

TEST_F(TextureTest, WhatASceneIsMadeOfStaysForIt)
{
    const auto write = [this](std::uint8_t shade) {
        WriteFile("large.png", EncodePng({300, 300, std::vector<std::uint8_t>(300 * 300 * 4, shade)}));
    };
    write(100);
    const std::string sprite = R"({"type": "SpriteRenderer", "sprite": "large"})";
    WriteFile("templates/Wall.json", R"({"name": "Wall", "components": [)" + sprite + "]}");
    WriteFile("scenes/Second.json", R"({"objects": [{"name": "Wall", "template": "Wall"}]})");
    WriteFile("assets/Brick.json", R"({"type": "Material", "texture": "large"})");
    Start();
    const auto* large = resources.Load<Texture>("large");
    const auto shade = [&] { return large->GetPixels()[0]; };
    // Each way needs the texture without reading its pixels, and by its second turn everything it
    // loads is already known. The use has to count even so.
    const std::vector<std::pair<std::string, std::function<void()>>> ways = {
        {"a template that was read before", [] { scenes.Load("Second"); }},
        {"a copy of an object", [] { scenes.Instantiate(*resources.LoadTemplate("Wall")); }},
        {"an asset that shows it", [] { resources.Load<Material>("Brick"); }},
    };
    for (const auto& [name, use] : ways)
    {
        use(); // reads what it needs for the first time
        // The round before has left 200 in the file. Two calls drop the old pixels, and the check
        // then reads 100 into memory.
        write(100);
        Texture::LetGoUnused();
        Texture::LetGoUnused();
        EXPECT_EQ(shade(), 100);

        // Uses up the protection from the check, so that use() alone decides about the next call.
        Texture::LetGoUnused();
        use();
        write(200);
        Texture::LetGoUnused();
        // Had use() not counted, the pixels would have been dropped and read anew as 200.
        EXPECT_EQ(shade(), 100) << name;
        Texture::LetGoUnused();
        Texture::LetGoUnused();
        EXPECT_EQ(shade(), 200) << name;
    }
}

TEST_F(TextureTest, DrawingsAreKeptForTheNextTime)
{
    const auto write = [this](const std::string& color)
    {
        WriteFile("square.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8">
            <rect width="8" height="8" fill=")" +
                                    color + "\"/></svg>");
    };
    write("#ff0000");
    const std::filesystem::path kept = folder.path / "kept";
    const auto countKept = [&] { return std::distance(std::filesystem::directory_iterator(kept), {}); };
    const auto awaitKept = [&](int count)
    {
        // The files are written beside the test. The right count alone isn't enough, as work on
        // them may still be going on.
        while (countKept() != count || background.HasMore())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    };
    // Loads the drawing from its file each time, so that a changed file is noticed.
    const auto draw = [&]
    {
        std::string fault;
        const auto drawing = Drawing::Load(folder.path / "game/square.svg", fault);
        return ScaledPicture::Make(*drawing, 2, fault).pixels.at(0);
    };
    using Color = Pixel;
    const Color red = {255, 0, 0, 255}, blue = {0, 0, 255, 255}, green = {0, 128, 0, 255};
    drawnPictures.Open(kept);
    EXPECT_EQ(draw(), red);
    awaitKept(1);
    // Needs the wait above: with exactly one file in the folder, the first entry is the right one.
    const std::filesystem::path file = std::filesystem::directory_iterator(kept)->path();
    EXPECT_EQ(draw(), red);

    // What is damaged, or of another time, is drawn anew.
    const auto size = std::filesystem::file_size(file);
    // One byte short, half, and nothing. Written as size - size, the zero has the type of the
    // others, which the list requires.
    for (const auto damagedSize : {size - 1, size / 2, size - size})
    {
        std::filesystem::resize_file(file, damagedSize);
        EXPECT_EQ(draw(), red) << damagedSize;
        // Waits until the file is whole again, or the next round would cut one that is still being
        // replaced.
        while (std::filesystem::file_size(file) != size)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // The spaces don't change the color but make each version of the file one byte longer than the
    // last.
    write("#0000ff ");
    EXPECT_EQ(draw(), blue);
    awaitKept(2);

    // The one that was used last stays.
    drawnPictures.limit = size * 2;
    write("#008000  ");
    EXPECT_EQ(draw(), green);
    awaitKept(1);
    // Takes the usual limit from a new object, so that the small one doesn't outlast the test.
    drawnPictures.limit = DrawnPictures().limit;
    drawnPictures.Close();
}

TEST_F(TextureTest, WhateverHappensToAPictureItIsShown)
{
    WriteFile("red.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="400" height="300">
        <rect width="400" height="300" fill="#ff0000"/></svg>)");
    WriteFile("white.png", EncodePng({300, 300, std::vector<std::uint8_t>(300 * 300 * 4, 255)}));
    Start();
    background.isAwaited = false;
    // Without a seed it gives the same numbers in every run, so the steps repeat; only the timing
    // of the work beside them varies.
    std::minstd_rand chance;
    for (int step = 0; step < Rounds(150); ++step)
    {
        SCOPED_TRACE(step);
        const bool isRed = chance() % 2 == 0;
        const char* name = isRed ? "red" : "white";
        switch (chance() % 6)
        {
        case 0: Texture::LetGoUnused(); break;
        case 1: background.FinishSome(); break;
        case 2: std::this_thread::sleep_for(std::chrono::milliseconds(chance() % 5)); break;
        case 3: resources.Load<Sprite>(name); break;
        // Opens the painter anew in the middle of it all; pictures drawn before have to show again
        // afterwards.
        case 4: painter.OpenInMemory(640, 360); break;
        default:
            // From 30 doubled up to five times, to 960: smaller than both pictures up to larger
            // than the 640 x 360 screen.
            const float size = std::ldexp(30.0f, static_cast<int>(chance() % 6));
            painter.DrawRect(resources.Load<Texture>(name), {0, 0, size, size});
            // The pixel (10, 10), which lies inside even the smallest rectangle.
            const std::size_t place = 4 * (static_cast<std::size_t>(painter.GetWidth()) * 10 + 10);
            const std::vector<std::uint8_t> pixels = painter.ReadPixels();
            ASSERT_EQ(pixels[place], 255);
            // Red is 255 in both pictures, so green tells them apart. Even a first draw that
            // doesn't wait has to show the right color.
            ASSERT_EQ(pixels[place + 1], isRed ? 0 : 255);
            painter.Present();
        }
    }
}

TEST_F(TextureTest, ResizingKeepsTheMeanAndIgnoresTheColorOfClearPixels)
{
    // Two opaque reds and two clear greens become one pixel each. Colors count by their alpha: a
    // plain mean would give the second pixel a green of 255, where 0 is expected.
    const Picture small = Resize({4, 1, {200, 0, 0, 255, 200, 0, 0, 255, 0, 255, 0, 0, 0, 255, 0, 0}}, 2, 1);
    EXPECT_EQ(small.pixels[0], 200);
    // Leaves room for a filter that takes in some of the clear neighbors; the red above has to be
    // exact all the same.
    EXPECT_GT(small.pixels[3], 200);
    EXPECT_EQ(small.pixels[5], 0) << "no green from what nobody sees";

    const Picture large = Resize(MakeGradient(16, 16), 64, 32);
    EXPECT_EQ(large.pixels.size(), 64u * 32 * 4);
    // The pixel (32, 16) falls between the columns 7 and 8 of the small picture, with reds of 111
    // and 127. Its center lies at 32.5 / 4 - 0.5 = 7.625, which gives about 121.
    EXPECT_NEAR(large.pixels[4 * (16 * 64 + 32)], 120, 4);
}

TEST_F(TextureTest, TheOldSceneGoesOnUntilThePicturesOfTheNextAreRead)
{
    // Six million bytes each, and six of them, so that reading takes longer than a frame.
    const Picture large = MakeGradient(1500, 1000);
    std::string objects;
    for (const std::string name : {"a", "b", "c", "d", "e", "f"})
    {
        WriteFile("pictures/" + name + ".png", EncodePng(large));
        objects += (objects.empty() ? "" : ", ") + (R"({"name": ")" + name) +
                   R"(", "components": [{"type": "SpriteRenderer", "sprite": ")" + name + "\"}]}";
    }
    WriteFile("scenes/Second.json", R"({"objects": [)" + objects + "]}");
    Start();
    background.isAwaited = false;

    const std::shared_ptr<SceneOperation> operation = scenes.LoadAsync("Second");
    EXPECT_LT(operation->GetProgress(), 0.9f);
    int frames = 0;
    for (float progress = 0; !operation->IsDone(); ++frames)
    {
        // Checked before the frame, as the frame itself may finish the change and make "Second"
        // the active scene.
        EXPECT_EQ(scenes.GetActive()->GetName(), "Empty");
        RunFrame();
        EXPECT_GE(operation->GetProgress(), progress);
        progress = operation->GetProgress();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Were the pictures read while the frame waits, a single one would be enough.
    EXPECT_GT(frames, 1);
    EXPECT_EQ(scenes.GetActive()->GetName(), "Second");
    EXPECT_EQ(resources.Load<Texture>("f")->GetPixels(), large.pixels);
}
