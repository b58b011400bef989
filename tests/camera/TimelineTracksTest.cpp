/*
 * Plays short timelines on a director and checks what their tracks do to the screen fade and to
 * the blend shapes of a face. Times are chosen to fall inside easing, overlaps and gaps of the
 * clips. What a track has changed must be released once the director stops.
 */
#include "camera/CameraFadeTrack.h"
#include "camera/MainCamera.h"
#include "effects/Shapeable.h"
#include "effects/ShapeableTrack.h"
#include "engine/graphics/BlendShapes.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/timeline/TimelineDirector.h"
#include "tests/support/CameraFixture.h"

using namespace Vel;

class TimelineTracksTest : public CameraFixture
{
protected:
    engine::TimelineDirector& director = Add<engine::TimelineDirector>("Director");

    // Builds a timeline of one track, so the binding always goes to track 0. The timeline and the
    // binding have to be set before playing starts.
    void Play(std::shared_ptr<engine::TimelineTrack> track, engine::SceneObject* binding = nullptr)
    {
        auto& timeline = engine::resources.Create<engine::Timeline>();
        timeline.tracks = {std::move(track)};
        director.SetTimeline(&timeline);
        director.SetBinding(0, binding);
        director.Play();
    }
};

TEST_F(TimelineTracksTest, PicturesCoverTheViewForATime)
{
    const auto makeShot = [](const char* name)
    {
        auto shot = std::make_shared<CameraFadeShot>();
        shot->overlayTexture = &engine::resources.Create<engine::Texture>(name);
        return shot;
    };
    const auto first = makeShot("First"), second = makeShot("Second");
    auto track = std::make_shared<CameraFadeTrack>();
    // The second clip overlaps the end of the first by half a second, and the third, without a
    // picture, overlaps the second. At 1.75 the second is half blended in; at 2.75 the empty clip
    // is alone and covers nothing.
    track->clips = {{.start = 0, .duration = 2, .easeIn = 1, .shot = first},
                    {.start = 1.5, .duration = 1, .shot = second},
                    {.start = 2, .duration = 1, .shot = std::make_shared<CameraFadeShot>()}};
    const MainCamera& main = *KickStarter::mainCamera();
    Play(track);
    Run(0.5);
    EXPECT_EQ(main.GetFadeTexture(), first->overlayTexture);
    EXPECT_NEAR(main.GetFadeAlpha(), 0.5f, 0.05f);
    Run(1.25);
    EXPECT_EQ(main.GetFadeTexture(), second->overlayTexture); // the later one alone
    EXPECT_NEAR(main.GetFadeAlpha(), 0.5f, 0.05f);
    Run(1);
    EXPECT_EQ(main.GetFadeAlpha(), 0); // a clip without a picture is none

    // Between the end of the easing at 1 and the overlap at 1.5 the first picture covers
    // everything.
    director.SetTime(1.2);
    director.Play();
    Run(0.1);
    EXPECT_EQ(main.GetFadeAlpha(), 1);
    director.Stop();
    // No frame runs after the stop, so the cover has to go within the call.
    EXPECT_EQ(main.GetFadeAlpha(), 0);
}

TEST_F(TimelineTracksTest, AFaceIsLedAndThenGoesOnByItself)
{
    engine::SceneObject& face = AddObject("Face");
    auto& shapes = face.AddComponent<engine::BlendShapes>();
    for (int i = 0; i < 2; i++)
        shapes.shapes.emplace_back(&Add<engine::SpriteRenderer>());
    auto& shapeable = face.AddComponent<Shapeable>();
    // Both groups have a key with the ID 1, each moving its own blend shape. A track that looked
    // only at the key would move the wrong one.
    for (int id : {0, 7})
    {
        ShapeGroup& group = shapeable.shapeGroups.emplace_back();
        group.ID = id;
        group.shapeKeys = {{.index = -1, .blendshapes = {{id == 0 ? 0 : 1, 100}}, .label = "look", .ID = 1}};
    }
    // Group 0 is set outside the timeline and has to keep its 30 throughout, as the track leads
    // only group 7.
    shapeable.SetActiveKey(0, 1, 30, 0);
    const auto expect = [&](float first, float second)
    {
        EXPECT_NEAR(shapes.GetWeight(0), first, 5);
        EXPECT_NEAR(shapes.GetWeight(1), second, 5);
    };

    auto shot = std::make_shared<ShapeableShot>();
    shot->groupID = 7;
    shot->keyID = 1;
    shot->intensity = 80;
    auto track = std::make_shared<ShapeableTrack>();
    // A quarter of a second is half of the easing, so the weight is 80 * 0.5 = 40. At 1.5 seconds
    // neither clip is on and the shape has to return to 0.
    track->clips = {{.start = 0, .duration = 1, .easeIn = 0.5, .shot = shot},
                    {.start = 2, .duration = 1, .shot = shot}};
    Play(track, &face);
    Run(0.25);
    expect(30, 40);
    Run(0.5);
    expect(30, 80);
    director.Pause();
    Run(0.5);
    // A paused director still holds the shape; it must not fall back as it does between clips.
    expect(30, 80);
    director.Play();
    Run(0.75);
    expect(30, 0); // between the clips
    Run(1);
    expect(30, 80);
    director.Stop();

    // The group that was led answers again.
    shapeable.SetActiveKey(7, 1, 50, 0);
    Run(0.1);
    expect(30, 50);
}
