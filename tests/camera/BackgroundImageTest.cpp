/*
 * Switches the main camera between 2.5D views and checks that the picture or film of the current
 * view is what appears behind it. The views share one BackgroundImageUI, whose raw image holds a
 * single texture, so a view that has been left must not write to it any more. A film takes time to
 * open after its view is chosen, so the tests let time run before looking at it.
 */
#include "camera/BackgroundCamera.h"
#include "camera/BackgroundImage.h"
#include "camera/BackgroundImageUI.h"
#include "camera/GameCamera25D.h"
#include "camera/MainCamera.h"
#include "engine/canvas/RawImage.h"
#include "engine/graphics/Texture.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayer.h"
#include "tests/support/CameraFixture.h"
#include "tests/support/WriteVideo.h"

using namespace Vel;

/// Two views of a scene, each with what lies behind it.
class BackgroundImageTest : public CameraFixture
{
protected:
    MainCamera& main = *KickStarter::mainCamera();

    BackgroundImageTest()
    {
        engine::layers.SetNames({"Default", "Ignore Raycast", "BackgroundImage"});
        engine::SceneObject& behind = AddObject("BackgroundCamera");
        behind.AddComponent<engine::Camera>();
        behind.AddComponent<BackgroundCamera>();
    }

    // Without a film the view gets a still picture instead.
    static GameCamera25D& AddView(const std::string& name, engine::VideoClip* film)
    {
        auto& view = AddCamera<GameCamera25D>({}, name);
        engine::SceneObject& object = AddObject(name + " picture");
        // The object stays inactive until the source is set, so the component does not become
        // active half filled in.
        object.SetActive(false);
        auto& image = object.AddComponent<BackgroundImage>();
        image.backgroundImageSource =
            film ? BackgroundImage::BackgroundImageSource::VideoClip : BackgroundImage::BackgroundImageSource::Texture;
        image.backgroundVideo = film;
        image.backgroundTexture = film ? nullptr : &engine::resources.Create<engine::Texture>(name);
        object.SetActive(true);
        view.backgroundImage = &image;
        return view;
    }

    static engine::Texture* Shown() { return BackgroundImageUI::Instance().rawImage->texture; }
};

TEST_F(BackgroundImageTest, AFilmRunsBehindItsViewAlone)
{
    // Ten frames of 32 by 16 pixels with 4 bytes each. The file has to exist before the folder is
    // opened as resources.
    WriteVideo(folder.path / "game/films/sea.avi",
               std::vector<engine::Picture>(10, {32, 16, std::vector<std::uint8_t>(32 * 16 * 4, 200)}));
    engine::resources.Open(folder.path / "game");
    auto* film = engine::resources.Load<engine::VideoClip>("sea");
    ASSERT_TRUE(film);
    GameCamera25D &sea = AddView("Sea", film), &shore = AddView("Shore", nullptr);

    main.SetGameCamera(&sea);
    const engine::VideoPlayer& player = *sea.backgroundImage->videoPlayer;
    Run(0.5);
    EXPECT_TRUE(player.IsPlaying());
    // Without this, two null textures would pass as equal in the next check.
    ASSERT_TRUE(player.GetTexture());
    EXPECT_EQ(Shown(), player.GetTexture());

    main.SetGameCamera(&shore);
    Run(0.1);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(Shown(), shore.backgroundImage->backgroundTexture);

    // Left while the film is still being opened
    main.SetGameCamera(&sea);
    // No time runs between the two switches. A film that finishes opening afterwards must neither
    // start nor replace the picture.
    main.SetGameCamera(&shore);
    Run(0.5);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(Shown(), shore.backgroundImage->backgroundTexture);
}

TEST_F(BackgroundImageTest, APictureShakesAndIsStillAgain)
{
    GameCamera25D& shore = AddView("Shore", nullptr);
    main.SetGameCamera(&shore);
    shore.backgroundImage->Shake(10, 0.5f);
    Run(0.2);
    const engine::Transform& place = BackgroundImageUI::Instance().rawImage->GetTransform();
    EXPECT_GT(place.GetLocalScale().x, 1);
    Run(0.5);
    // The shake of 0.5 seconds is over at 0.7. The exact comparison demands that scale and place
    // are put back, not merely that they come close.
    EXPECT_EQ(place.GetLocalScale(), engine::Vector3::One);
    EXPECT_EQ(place.GetLocalPosition(), engine::Vector3());
}
