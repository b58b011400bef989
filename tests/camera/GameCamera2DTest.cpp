/*
 * Checks where 2D views put the main camera as they follow the player, the cursor or a drag, and
 * how parallax layers move along. The tests choose a view with SetGameCamera, move the player or
 * change the window, let time run and then read the main camera, which takes its place from the
 * view. The window starts square and the orthographic size is 5, so the view reaches 5 units from
 * its centre in each direction, and many expected numbers follow from that.
 */
#include "camera/GameCamera2D.h"
#include "camera/GameCamera2DDrag.h"
#include "camera/MainCamera.h"
#include "camera/Parallax2D.h"
#include "characters/Player.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "tests/support/CameraFixture.h"

using namespace Vel;

class GameCamera2DTest : public CameraFixture
{
protected:
    MainCamera& main = *KickStarter::mainCamera();
    Player& player = AddPlayer();

    GameCamera2DTest()
    {
        settings->cameraPerspective = CameraPerspective::TwoD;
        Resize(1000, 1000);
    }

    float GetX() const { return main.GetTransform().GetPosition().x; }
    void PutPlayer(float x) const { player.GetTransform().SetPosition({x, 0, 0}); }

    /// In units.
    static engine::SpriteRenderer& AddBackground(int width, int height)
    {
        auto& texture = engine::resources.Create<engine::Texture>();
        // Four bytes a pixel; the 4ull makes the product 64 bits wide before it can overflow an
        // int.
        texture.SetPixels(width, height, std::vector<std::uint8_t>(4ull * width * height, 255));
        auto& sprite = engine::resources.Create<engine::Sprite>();
        sprite.texture = &texture;
        // One pixel is one unit, so the sizes given in the tests are also world sizes.
        sprite.pixelsPerUnit = 1;
        auto& background = Add<engine::SpriteRenderer>("Background");
        background.sprite = &sprite;
        return background;
    }
};

TEST_F(GameCamera2DTest, FollowsSoftlyWithinThePicture)
{
    auto& view = AddCamera<GameCamera2D>({0, 0, -10});
    view.lockHorizontal = false;
    view.limitHorizontal = true;
    view.backgroundConstraint = &AddBackground(40, 10);
    RunFrame();
    main.SetGameCamera(&view);

    PutPlayer(6);
    Run(1);
    EXPECT_NEAR(GetX(), 5.4f, 0.1f); // nine tenths of the way in a second
    PutPlayer(100);
    Run(4);
    // The player is far outside the picture. It ends at 20 and the view reaches 5 to the side, so
    // the camera stops at 20 - 5 = 15.
    EXPECT_NEAR(GetX(), 15, 0.02f);

    // As wide as the screen is now
    for (const auto& [width, rest] : {std::pair{2000, 10.0f}, std::pair{500, 17.5f}, std::pair{1000, 15.0f}})
    {
        // Half the view's width is 5 times the aspect ratio: a width of 2000 gives 10 and a limit
        // of 20 - 10 = 10, and a width of 500 gives 2.5 and 17.5.
        Resize(width, 1000);
        Run(0.1);
        EXPECT_NEAR(GetX(), rest, 0.01f) << width;
        EXPECT_FALSE(view.Camera()->IsEnabled());
    }
}

TEST_F(GameCamera2DTest, FollowsUpTheScreenAlsoWhenSeenFromAbove)
{
    settings->movingTurning = MovingTurning::TopDown;
    auto& view = AddCamera<GameCamera2D>({0, 10, 0});
    view.SetCorrectRotation();
    view.lockVertical = false;
    view.limitVertical = true;
    engine::SpriteRenderer& floor = AddBackground(10, 40);
    // Laid flat, the picture has its 40 units of height along z, which is up the screen here, so
    // the limit is again 20 - 5 = 15.
    floor.GetTransform().SetEuler({90, 0, 0});
    view.backgroundConstraint = &floor;
    RunFrame();
    main.SetGameCamera(&view);

    player.GetTransform().SetPosition({0, 0, 6});
    Run(4);
    EXPECT_NEAR(main.GetTransform().GetPosition().z, 6, 0.05f);
    EXPECT_NEAR(main.GetTransform().GetPosition().y, 10, 1e-4f);
    player.GetTransform().SetPosition({0, 0, 100});
    Run(4);
    EXPECT_NEAR(main.GetTransform().GetPosition().z, 15, 0.05f);
}

TEST_F(GameCamera2DTest, AScriptCanMoveItWhereItDoesNotFollow)
{
    auto& view = AddCamera<GameCamera2D>({0, 0, -10});
    view.lockHorizontal = false;
    RunFrame();
    main.SetGameCamera(&view);
    PutPlayer(2);
    Run(4);
    view.GetTransform().SetPosition({7, 3, -20});
    // The new y and z are kept, as the view does not follow there. The x of 7 is not: the camera
    // is back at the player's 2 after 0.1 seconds, without the slow approach that following from 7
    // would take.
    EventManager::Call_OnTeleport(&view.Owner());
    Run(0.1);
    const engine::Vector3 place = main.GetTransform().GetPosition();
    EXPECT_NEAR(place.x, 2, 0.05f);
    EXPECT_NEAR(place.y, 3, 1e-4f);
    EXPECT_NEAR(place.z, -20, 1e-4f);
}

TEST_F(GameCamera2DTest, APerspectiveOneLeadsToItsTargetFromAnyNearPlane)
{
    auto& view = AddCamera<GameCamera2D>({0, 0, -10});
    view.Camera()->isOrthographic = false;
    for (const float near : {0.1f, 0.3f, 1.0f})
    {
        view.Camera()->near = near;
        // The target is 5 to the side and 10 ahead, a slope of 0.5. On the near plane that is 0.5
        // times its distance, such as 0.05 at 0.1.
        EXPECT_NEAR(view.GetOffsetForPosition({5, 0, 0}).x, 0.5f * near, 1e-5f) << near;
    }
}

TEST_F(GameCamera2DTest, AnOffsetInTheDeadZoneCountsOnce)
{
    auto& view = AddCamera<GameCamera2D>();
    view.lockHorizontal = false;
    view.freedom = {3, 0};
    view.afterOffset = {1, 0};
    view.dampSpeed = 1;
    RunFrame();
    main.SetGameCamera(&view);
    Run(2);
    EXPECT_NEAR(GetX(), 1, 1e-4f);
    PutPlayer(5);
    Run(0.1);
    // The player may be 3 away from the centre before the view moves: 5 + 1 - 3 = 3. Counting the
    // offset twice would give 4.
    EXPECT_NEAR(GetX(), 3, 1e-4f);
}

TEST_F(GameCamera2DTest, ZoomsInOnASmallBackgroundForAsLongAsItMust)
{
    auto& view = AddCamera<GameCamera2D>({0, 0, -10});
    view.lockHorizontal = false;
    view.limitHorizontal = true;
    view.autoScaleToFitBackgroundConstraint = true;
    view.backgroundConstraint = &AddBackground(10, 10);
    Resize(2000, 1000);
    PutPlayer(3);
    RunFrame();
    main.SetGameCamera(&view);
    Run(0.1);
    // At twice the width, size 5 would show 20 units of a background 10 wide, so the size is
    // halved. The view then fills the background, and the player at 3 cannot pull it from the
    // middle.
    EXPECT_NEAR(main.Camera()->size, 2.5f, 0.01f);
    EXPECT_NEAR(GetX(), 0, 0.01f);
    Resize(1000, 1000);
    Run(0.1);
    // A square view of size 5 is 10 units wide and fits again, so the zoom has to be taken back.
    EXPECT_NEAR(main.Camera()->size, 5, 0.01f);
}

TEST_F(GameCamera2DTest, TheCursorMovesTheView)
{
    auto& view = AddCamera<GameCamera2D>();
    view.followCursor = true;
    KickStarter::playerInput()->InputMousePositionDelegate = [](bool) { return engine::Vector2(750, 500); };
    main.SetGameCamera(&view);
    Run(0.1);
    EXPECT_NEAR(GetX(), 0.15f, 1e-3f);

    // A perspective camera shifts its vanishing point instead.
    view.Camera()->isOrthographic = false;
    Run(0.1);
    EXPECT_NEAR(GetX(), 0, 1e-3f);
    // The shift is as large as before, but it now leaves the camera's position alone.
    EXPECT_NEAR(main.GetPerspectiveOffset().x, 0.15f, 1e-3f);
}

TEST_F(GameCamera2DTest, DraggingSlowsDownTowardsTheEdge)
{
    auto& view = AddCamera<GameCamera2DDrag>({0, 0, -10});
    view.xLock = RotationLock::Limited;
    view.yLock = RotationLock::Locked;
    view.minX = -2;
    view.maxX = 2;
    main.SetGameCamera(&view);
    view.SetDeltaPosition({-60, 0});
    Run(0.05);
    EXPECT_GT(GetX(), 0.2f); // against the drag
    Run(2);
    EXPECT_LE(GetX(), 2);
    EXPECT_EQ(main.GetTransform().GetPosition().y, 0);

    // However often the edge was dragged against, the way back begins at once.
    view.xPadding = 0;
    for (int swipe = 0; swipe < 15; ++swipe)
    {
        view.SetDeltaPosition({-60, 0});
        Run(0.2);
    }
    // Without padding the camera is held at maxX itself, so the comparison can be exact.
    EXPECT_EQ(GetX(), 2);
    view.SetDeltaPosition({60, 0});
    Run(0.05);
    // If the fifteen swipes had piled up beyond the edge, one swipe back would not bring the
    // camera away from it.
    EXPECT_LT(GetX(), 1.8f);
}

TEST_F(GameCamera2DTest, LayersMoveByTheirDepth)
{
    auto& view = AddCamera<GameCamera2D>({4, 0, -10});
    main.SetGameCamera(&view);
    for (const auto& [depth, place] : {std::pair{0.0f, 1.0f}, std::pair{0.5f, 3.0f}, std::pair{1.0f, 5.0f}})
    {
        auto& object = AddObject();
        object.transform.SetPosition({1, 2, 0});
        auto& layer = object.AddComponent<Parallax2D>();
        layer.depth = depth;
        layer.xScroll = true;
        RunFrame();
        // A layer moves by its depth times the view's x of 4: from 1 it goes to 1, 3 and 5.
        EXPECT_FLOAT_EQ(object.transform.GetPosition().x, place);
        EXPECT_EQ(object.transform.GetPosition().y, 2);
    }

    // On the edge of a background for as long as the view is: the view's left edge is at -1.
    auto& layer = Add<Parallax2D>();
    layer.depth = 0.5f;
    layer.xScroll = layer.limitX = true;
    layer.backgroundConstraint = &AddBackground(10, 10);
    RunFrame();
    // The view's left edge is 4 units in from the background's at -5, and half of that puts the
    // layer at -3. Without the limit it would move from 0 to 2.
    EXPECT_FLOAT_EQ(layer.GetTransform().GetPosition().x, -5 + 4 * 0.5f);
}
