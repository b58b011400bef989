/*
 * Writes a small film and a sound to disk and checks how clips, players and full-screen movies
 * show, time and end them. Each picture of the film has its own brightness, so a test reads the
 * number of the shown picture back from one pixel of the player's texture. The fixture makes the
 * files, starts the engine and hands the loaded clip to a player; the tests then let time pass
 * with Run. Movies are played from a path by a global object and stop the game's clock while they
 * run.
 */
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/video/Movie.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayer.h"
#include "tests/support/SceneTest.h"
#include "tests/support/WriteSound.h"
#include "tests/support/WriteVideo.h"

using namespace engine;

namespace
{

/// A film of a second, whose pictures get brighter by a tenth each.
class VideoTest : public SceneTest
{
protected:
    VideoPlayer* player = nullptr;

    void SetUp() override
    {
        std::vector<Picture> pictures;
        // Picture i is filled with the byte i * 25, from 0 to 225. GetShown relies on this step of
        // 25.
        for (int i = 0; i < 10; i++)
            pictures.push_back({32, 16, std::vector<std::uint8_t>(32 * 16 * 4, static_cast<std::uint8_t>(i * 25))});
        WriteVideo(folder.path / "game/films/dawn.avi", pictures);
        WriteFile("films/broken.mp4", "no film");
        WriteSound(folder.path / "game/song.wav", std::vector<float>(8000), 8000);
        Start();
        player = &Add<VideoPlayer>();
        player->SetClip(resources.Load<VideoClip>("dawn"));
    }

    /// The number of the picture that is shown.
    int GetShown() const
    {
        const Texture* texture = player->GetTexture();
        // Undoes the filling: a green of 125 / 255 gives 5. Adding a half rounds to the nearest
        // number, so losses of coding up to about 12 levels don't change it; -1 means that there
        // is no picture yet.
        return texture ? static_cast<int>(texture->GetPixel(16, 8).g * 255 / 25 + 0.5f) : -1;
    }
};

} // namespace

TEST_F(VideoTest, KnowsItsFile)
{
    const VideoClip* clip = player->GetClip();
    ASSERT_TRUE(clip);
    EXPECT_EQ(clip->GetWidth(), 32);
    EXPECT_EQ(clip->GetHeight(), 16);
    EXPECT_NEAR(clip->GetLength(), 1, 0.01);
    EXPECT_NEAR(clip->GetFrameRate(), 10, 0.01);
    EXPECT_EQ(clip->GetSoundTrackCount(), 1);

    LogCapture log;
    EXPECT_FALSE(resources.Load<VideoClip>("broken"));
    EXPECT_TRUE(log.Contains("broken.mp4' can't be read: "));
}

TEST_F(VideoTest, PlaysPausesAndHoldsItsLastPicture)
{
    EXPECT_EQ(GetShown(), -1);
    player->Prepare();
    Run(0.1);
    ASSERT_TRUE(player->IsPrepared());
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(GetShown(), 0);

    engine::clock.timeScale = 0; // films don't stand still with the game
    player->Play();
    // Ends in the middle of picture 5, which is shown from 0.5 to 0.6, so a frame more or less
    // doesn't matter.
    Run(0.55);
    EXPECT_EQ(GetShown(), 5);
    EXPECT_EQ(player->GetFrame(), 5);
    player->Pause();
    Run(0.5);
    EXPECT_NEAR(player->GetTime(), 0.55, 0.02);

    player->Play();
    // 0.55 + 0.6 is past the end: the player stops by itself but stays prepared with its last
    // picture, while Stop gives up both preparation and time.
    Run(0.6);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_TRUE(player->IsPrepared());
    EXPECT_EQ(GetShown(), 9);

    player->Stop();
    EXPECT_FALSE(player->IsPrepared());
    EXPECT_EQ(player->GetTime(), 0);
}

TEST_F(VideoTest, GoesToATimeAlsoBeforeItIsPreparedAndLoops)
{
    player->SetTime(0.72);
    player->loop = true;
    player->Play();
    Run(0.05);
    EXPECT_EQ(GetShown(), 7);
    // 0.72 + 0.05 + 0.5 = 1.27, so the film has begun again and stands near 0.27.
    Run(0.5);
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_LT(player->GetTime(), 0.3);
    player->Pause();
    player->SetTime(0.15);
    Run(0.05);
    EXPECT_EQ(GetShown(), 1);
}

TEST_F(VideoTest, ShowsOnAMaterialOrOverTheScreen)
{
    auto& renderer = player->Owner().AddComponent<SpriteRenderer>();
    player->target = VideoTarget::Renderer;
    // Chooses the last and brightest picture, 225, for the checks of pixels above 200 below.
    player->SetTime(0.95);
    player->Prepare();
    Run(0.1);
    EXPECT_EQ(renderer.materials[0]->texture, player->GetTexture());

    painter.OpenInMemory(64, 64);
    player->target = VideoTarget::Screen;
    RunFrame();
    const std::vector<std::uint8_t> screen = painter.ReadPixels();
    // A pixel is found at 4 * (64 * row + column). The film is twice as wide as high and fills
    // rows 16 to 47 of the square screen, so row 4 is black and row 32 is bright.
    EXPECT_EQ(screen[4 * (64 * 4 + 32)], 0);
    EXPECT_GT(screen[4 * (64 * 32 + 32)], 200);

    // Within the part of the screen in which the game is seen.
    auto& camera = Add<Camera>();
    camera.Owner().tag = "MainCamera";
    camera.viewport = {0, 0, 0.5f, 1};
    RunFrame();
    const std::vector<std::uint8_t> half = painter.ReadPixels();
    EXPECT_GT(half[4 * (64 * 32 + 16)], 200);
    EXPECT_EQ(half[4 * (64 * 32 + 40)], 0);
}

TEST_F(VideoTest, AMovieHoldsTheGame)
{
    LogCapture log;
    EXPECT_FALSE(movie.Play("films/nothing.mp4", false));
    EXPECT_TRUE(log.Contains("There is no film 'films/nothing.mp4'"));

    ASSERT_TRUE(movie.Play("films/dawn.avi", false));
    const double before = engine::clock.GetTime();
    Run(0.9);
    EXPECT_TRUE(movie.IsPlaying());
    EXPECT_EQ(engine::clock.GetTime(), before);
    Run(0.5);
    EXPECT_FALSE(movie.IsPlaying());
    EXPECT_GT(engine::clock.GetTime(), before);
}

TEST_F(VideoTest, TheSoundsOfTheGameWaitForAMovie)
{
    auto& music = Add<AudioSource>();
    music.SetClip(resources.Load<AudioClip>("song"));
    // Music that goes on through an ordinary pause of the listener must still stand still during a
    // movie.
    music.ignoreListenerPause = true;
    music.Play();
    Run(0.2);
    const int before = music.GetSamplePosition();

    ASSERT_TRUE(movie.Play("films/dawn.avi", false));
    auto& bell = Add<AudioSource>(); // in the same frame
    bell.PlayOneShot(music.GetClip());
    while (movie.IsPlaying())
        RunFrame();
    EXPECT_EQ(music.GetSamplePosition(), before);

    Run(0.5);
    // Half a second at 8000 samples a second is 4000; the time of the movie isn't made up for.
    EXPECT_NEAR(music.GetSamplePosition(), before + 4000, 10);
    EXPECT_TRUE(bell.IsPlaying());
}

TEST_F(VideoTest, AFilmThatStatesNoLengthEndsWithItsLastPicture)
{
    std::vector<Picture> pictures(20, {320, 160, std::vector<std::uint8_t>(320 * 160 * 4, 255)});
    // An uneven first picture is much harder to compress than the plain ones, so sizes tell little
    // about the length: 20 pictures at 10 a second are 2 seconds.
    for (std::size_t i = 0; i < pictures[0].pixels.size(); i++)
        pictures[0].pixels[i] = static_cast<std::uint8_t>(i * i >> 3); // much larger than the others
    const std::filesystem::path file = folder.path / "game/films/live.mkv";
    WriteVideo(file, pictures, false);
    const std::unique_ptr<Asset> clip = VideoClip::Import(file);
    ASSERT_TRUE(clip);
    EXPECT_NEAR(static_cast<const VideoClip&>(*clip).GetLength(), 2, 0.11);
}

TEST_F(VideoTest, SoundsWithoutAnyOtherFolder)
{
    const char* usual = std::getenv("TMPDIR");
    // Copied before setenv, which may invalidate the pointer from getenv; afterwards that pointer
    // only tells whether the variable was set.
    const std::string folderBefore = usual ? usual : "";
    setenv("TMPDIR", "/nowhere", 1);
    player->Play();
    Run(0.3);
    player->SetTime(0.7);
    Run(0.15);
    EXPECT_EQ(GetShown(), 8);
    Run(0.5);
    EXPECT_FALSE(player->IsPlaying());
    if (usual) setenv("TMPDIR", folderBefore.c_str(), 1);
    else unsetenv("TMPDIR");
}
