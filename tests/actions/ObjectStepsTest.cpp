/*
 * Puts object steps into action lists, plays or skips those lists, and checks both the objects and
 * the moment at which each list moved on. That moment shows in the log: a Step writes its text
 * when the list reaches it, and TakeLog hands over what was written since the last call. A step
 * that waits therefore holds back the text behind it until Run has let enough time pass. Checks
 * are asked directly, without a list. Most tests of movement share the box that the fixture adds.
 */
#include "actions/engine/ActionPause.h"
#include "actions/object/ActionBlendShape.h"
#include "actions/object/ActionChangeMaterial.h"
#include "actions/object/ActionEvent.h"
#include "actions/object/ActionObjectCheck.h"
#include "actions/object/ActionSendMessage.h"
#include "actions/object/ActionSpriteFade.h"
#include "actions/object/ActionTagCheck.h"
#include "actions/object/ActionTintMap.h"
#include "actions/object/ActionTransform.h"
#include "actions/object/ActionVisible.h"
#include "actions/object/ActionVisibleCheck.h"
#include "characters/FollowTintMap.h"
#include "characters/NPC.h"
#include "effects/Shapeable.h"
#include "effects/SpriteFader.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "navigation/Marker.h"
#include "navigation/NavigationMesh.h"
#include "scripting/GVar.h"
#include "tests/scripting/ScriptTest.h"

using namespace Vel;
using engine::SceneObject;

class ObjectStepsTest : public ScriptTest
{
protected:
    Moveable& box = Add<Moveable>("Box");

    engine::Vector3 GetPosition() const { return box.GetTransform().GetLocalPosition(); }
};

TEST_F(ObjectStepsTest, AWaitTakesItsTimeOrOneFrame)
{
    // Three lists run side by side. A pause of 0 goes on within Interact, -1 goes on in the next
    // frame, and 0.5 is still waiting after 0.4 seconds but over after 0.6.
    AddList({ActionPause::CreateNew(0.5f), Step("after half a second")}).Interact();
    AddList({ActionPause::CreateNew(0), Step("at once")}).Interact();
    AddList({ActionPause::CreateNew(-1), Step("next frame")}).Interact();
    EXPECT_EQ(TakeLog(), Log({"at once"}));
    RunFrame();
    EXPECT_EQ(TakeLog(), Log({"next frame"}));
    Run(0.4);
    EXPECT_EQ(TakeLog(), Log());
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"after half a second"}));
}

// Receives messages and events by the names of its reflected operations and notes each call. The
// notes are static, shared by all objects and tests, so a test clears them before it counts on
// them.
class Bystander : public engine::Component
{
    REFLECT(Bystander, engine::Component)
    REFLECT_OPERATIONS(TurnOff, Count)

public:
    inline static std::vector<std::string> heard;

    void TurnOff() { heard.push_back(GetName() + " off"); }
    void Count(int number) { heard.push_back(GetName() + " " + std::to_string(number)); }
};

REGISTER_TYPE(Bystander)

TEST_F(ObjectStepsTest, SendsMessagesToAnObjectAndItsChildren)
{
    Bystander& parent = Add<Bystander>("Parent");
    Add<Bystander>("Child").Owner().SetParent(&parent.Owner());
    Bystander::heard.clear();

    // Without affectChildren the message stops at the parent, while Count reaches the child as
    // well. Nothing answers to "Sing", and the list still has to get to its end.
    const auto turnOff = ActionSendMessage::CreateNew(&parent.Owner(), ActionSendMessage::MessageToSend::TurnOff);
    const auto count = ActionSendMessage::CreateNew(&parent.Owner(), "Count", 3);
    count->affectChildren = true;
    const auto unheard = ActionSendMessage::CreateNew(&parent.Owner(), "Sing");
    AddList({turnOff, count, unheard, Step("end")}).Interact();
    EXPECT_EQ(Bystander::heard, Log({"Parent off", "Parent 3", "Child 3"}));
    EXPECT_EQ(TakeLog(), Log({"end"}));

    turnOff->ignoreWhenSkipping = true;
    Bystander::heard.clear();
    AddList({turnOff, count}, "Skipped").Skip();
    EXPECT_EQ(Bystander::heard, Log({"Parent 3", "Child 3"}));
}

TEST_F(ObjectStepsTest, TurnsOnAndOffRunsAndStopsWhatCanDoSo)
{
    using enum ActionSendMessage::MessageToSend;
    // The order gives the layer numbers checked below: 0 is "Default" for what is on, 1 is "Ignore
    // Raycast" for what is off.
    engine::layers.SetNames({"Default", "Ignore Raycast"});
    const auto send = [this](SceneObject& object, ActionSendMessage::MessageToSend message)
    { AddList({ActionSendMessage::CreateNew(&object, message)}).Interact(); };

    auto& lever = Add<Moveable_Drag>("Lever");
    for (SceneObject* object : {&lever.Owner(), &Add<NPC>("Guard").Owner()})
    {
        send(*object, TurnOff);
        EXPECT_EQ(object->layer, 1) << object->name;
        send(*object, TurnOn);
        EXPECT_EQ(object->layer, 0) << object->name;
    }
    EXPECT_TRUE(lever.IsOn());
    auto& ground = Add<NavigationMesh>("Ground");
    send(ground.Owner(), TurnOff);
    EXPECT_EQ(ground.Owner().layer, 1);

    ActionList& script = AddList({Step("runs"), ActionPause::CreateNew(1), Step("never")});
    send(script.Owner(), Interact);
    EXPECT_EQ(TakeLog(), Log({"runs"}));
    send(script.Owner(), Kill);
    auto& cloud = Add<Moveable>("Cloud");
    // A linear move over 9 units in 2 seconds, killed after 1, stops near 4.5. The 1.5 seconds
    // that follow go past its planned end, so a move that went on would show.
    cloud.Move({9, 0, 0}, MoveMethod::Linear, true, 2, TransformType::Translate, false, {}, true);
    Run(1);
    send(cloud.Owner(), Kill);
    Run(1.5);
    EXPECT_NEAR(cloud.GetTransform().GetPosition().x, 4.5f, 0.2f);
    EXPECT_EQ(TakeLog(), Log());
}

TEST_F(ObjectStepsTest, FadesASpriteAndWaitsWhenAsked)
{
    auto& sprite = Add<engine::SpriteRenderer>("Ghost");
    auto& ghost = sprite.Owner().AddComponent<SpriteFader>();

    AddList({ActionSpriteFade::CreateNew(&ghost, FadeType::fadeOut, 1, true), Step("gone")}).Interact();
    Run(0.9);
    EXPECT_EQ(TakeLog(), Log());
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"gone"}));
    EXPECT_EQ(sprite.color.a, 0);

    AddList({ActionSpriteFade::CreateNew(&ghost, FadeType::fadeIn, 1, true)}, "Skipped").Skip();
    EXPECT_EQ(sprite.color.a, 1);
}

TEST_F(ObjectStepsTest, ShowsAndHidesWhatAnObjectHas)
{
    const auto isVisible = [](SceneObject& object, CheckVisState where = CheckVisState::InScene)
    {
        const auto check = ActionVisibleCheck::CreateNew(&object, where);
        check->AssignValues({});
        return check->CheckCondition();
    };
    const auto show = [this](SceneObject& object, VisState state)
    { AddList({ActionVisible::CreateNew(&object, state)}).Interact(); };

    SceneObject& ghost = Add<engine::SpriteRenderer>("Ghost").Owner();
    // The object can be hidden through its renderer or through this group. The step uses the
    // renderer, so the group's alpha stays at 1.
    auto& group = ghost.AddComponent<engine::CanvasGroup>();
    EXPECT_TRUE(isVisible(ghost));
    show(ghost, VisState::Invisible);
    EXPECT_FALSE(isVisible(ghost));
    EXPECT_EQ(group.alpha, 1) << "only the first of them counts";
    show(ghost, VisState::Visible);
    EXPECT_TRUE(isVisible(ghost));

    // Ten units back, the camera has the sprite at the origin in view. At x = 500 the sprite is
    // outside it.
    KickStarter::CameraMainTransform()->SetPosition({0, 0, -10});
    EXPECT_TRUE(isVisible(ghost, CheckVisState::InCamera));
    ghost.transform.SetPosition({500, 0});
    EXPECT_FALSE(isVisible(ghost, CheckVisState::InCamera));
    ghost.AddComponent<SpriteFader>().SetAlpha(0);
    EXPECT_FALSE(isVisible(ghost));

    SceneObject& panel = Add<engine::CanvasGroup>("Panel").Owner();
    show(panel, VisState::Invisible);
    EXPECT_FALSE(isVisible(panel));

    const engine::LogCapture log;
    EXPECT_FALSE(isVisible(box.Owner()));
    EXPECT_TRUE(log.Contains("Cannot check visibility of Box as it has no renderer component"));
}

TEST_F(ObjectStepsTest, ChecksWhetherAnObjectIsThereAndItsTag)
{
    box.Owner().tag = "Door";
    const auto check = [](const auto& step)
    {
        step->AssignValues({});
        return step->CheckCondition();
    };
    EXPECT_TRUE(check(ActionTagCheck::CreateNew(&box.Owner(), std::vector<std::string>{"Wall", "Door"})));
    // Tags are compared whole: "Door" does not match "DoorFrame", although one begins with the
    // other.
    EXPECT_FALSE(check(ActionTagCheck::CreateNew(&box.Owner(), "DoorFrame")));
    EXPECT_FALSE(check(ActionTagCheck::CreateNew(&box.Owner(), "")));
    EXPECT_TRUE(check(ActionObjectCheck::CreateNew(&box.Owner())));
    box.Owner().SetActive(false);
    EXPECT_FALSE(check(ActionObjectCheck::CreateNew(&box.Owner())));
}

TEST_F(ObjectStepsTest, ChangesHowAnObjectLooks)
{
    auto& sprite = Add<engine::SpriteRenderer>("Face");
    auto& gold = engine::resources.Create<engine::Material>("Gold");
    auto& face = sprite.Owner().AddComponent<Shapeable>();
    ShapeGroup& mouth = face.shapeGroups.emplace_back();
    mouth.ID = 4;
    mouth.shapeKeys.emplace_back().ID = 7;
    auto& tint = sprite.Owner().AddComponent<FollowTintMap>();

    // The blend and the tint take 1 second each and both wait, so they run one after the other.
    // "done" is due after 2 seconds: not yet at 1.9, but there at 2.2.
    AddList({ActionChangeMaterial::CreateNew(&sprite.Owner(), &gold, 5),
             ActionChangeMaterial::CreateNew(&sprite.Owner(), &gold),
             ActionBlendShape::CreateNew_SetKey(&face, 4, 7, 80, 1, true),
             ActionTintMap::CreateNew_ChangeIntensity(&tint, 0.5f, 1, true), Step("done")})
        .Interact();
    EXPECT_EQ(sprite.materials[0], &gold);
    Run(1.9);
    EXPECT_EQ(TakeLog(), Log());
    Run(0.3);
    EXPECT_EQ(TakeLog(), Log({"done"}));
    EXPECT_EQ(face.GetGroup(4)->GetActiveKeyID(), 7);

    const engine::LogCapture log;
    AddList({ActionTintMap::CreateNew_ChangeTintMap(&tint, nullptr)}).Interact();
    EXPECT_TRUE(log.Contains("Could not change Face - no alternative provided!"));
}

TEST_F(ObjectStepsTest, CallsWhatTheDesignerChose)
{
    Bystander& bystander = Add<Bystander>("Ann");
    Bystander::heard.clear();
    const auto call = Action::CreateNew<ActionEvent>();
    // Each entry names the target, the operation and its arguments. engineEvent is called when the
    // step is played and also when it is skipped; skipEvent takes its place in a skip once
    // ignoreWhenSkipping is set.
    call->engineEvent = {{&bystander.Owner(), "Count", 2, ""}};
    call->skipEvent = {{&bystander.Owner(), "TurnOff", 0, ""}};
    AddList({call}).Interact();
    AddList({call}).Skip();
    call->ignoreWhenSkipping = true;
    AddList({call}).Skip();
    EXPECT_EQ(Bystander::heard, Log({"Ann 2", "Ann 2", "Ann off"}));
}

TEST_F(ObjectStepsTest, MovesAnObjectOverTimeAndSkipsToWhereItWouldHaveEnded)
{
    const auto move = ActionTransform::CreateNew_TranslateBy(&box, {2, 0}, 1);
    move->willWait = true;
    ActionList& list = AddList({move, Step("there")});
    list.Interact();
    Run(0.5);
    EXPECT_NEAR(GetPosition().x, 1, 0.05f);
    EXPECT_EQ(TakeLog(), Log());

    // The skip comes half way, at x = 1, and has to end at 2. Adding the whole offset to the
    // current place would give 3. The second run afterwards shows that no rest of the move is
    // left.
    list.Skip();
    EXPECT_EQ(GetPosition(), engine::Vector3(2, 0));
    EXPECT_EQ(TakeLog(), Log({"skip there"}));
    Run(1);
    EXPECT_EQ(GetPosition(), engine::Vector3(2, 0));

    // Not to wait for, and at once
    move->willWait = false;
    move->toBy = ActionTransform::ToBy::To;
    list.Interact();
    EXPECT_EQ(TakeLog(), Log({"there"}));
    // A time of 0 is finished within Interact: the box is at its target before any frame runs, and
    // willWait finds nothing to wait for.
    move->transitionTime = 0;
    move->willWait = true;
    move->newVector = {5, 5};
    list.Interact();
    EXPECT_EQ(GetPosition(), engine::Vector3(5, 5));
    EXPECT_EQ(TakeLog(), Log({"there"}));
}

TEST_F(ObjectStepsTest, TurnsAndScalesBesideAMove)
{
    const auto turn = ActionTransform::CreateNew_RotateTo(&box, {0, 0, 720}, 1);
    // Makes the angles themselves run from 0 to 720, which is two full turns. As a plain rotation,
    // 720 degrees equals 0 and nothing would turn. After a quarter of the second the angle is near
    // 180.
    turn->doEulerRotation = true;
    // None of the three waits, so they start together and must not stop one another. ScaleBy adds:
    // (1, 1, 1) and (1, 1, 0) give (2, 2, 1).
    AddList({ActionTransform::CreateNew_TranslateTo(&box, {1, 0}, 1), turn,
             ActionTransform::CreateNew_ScaleBy(&box, {1, 1, 0}, 1)})
        .Interact();
    Run(0.25);
    EXPECT_NEAR(box.GetTransform().GetLocalEuler().z, 180, 15);
    Run(1);
    EXPECT_EQ(GetPosition(), engine::Vector3(1, 0));
    EXPECT_EQ(box.GetTransform().GetLocalScale(), engine::Vector3(2, 2, 1));
    EXPECT_FALSE(box.IsMoving());
}

TEST_F(ObjectStepsTest, CopiesAMarker)
{
    auto& marker = Add<Marker>("Marker");
    marker.GetTransform().SetPosition({3, 4});
    marker.GetTransform().SetEuler({0, 0, 90});
    marker.GetTransform().SetLocalScale({2, 2, 1});
    const auto copy = ActionTransform::CreateNew(&box, &marker, true, 1, MoveMethod::Smooth);
    copy->willWait = true;
    AddList({copy, Step("there")}).Interact();
    Run(0.5);
    EXPECT_NEAR(GetPosition().x, 1.5f, 0.1f);
    Run(0.6);
    EXPECT_EQ(TakeLog(), Log({"there"}));
    EXPECT_EQ(GetPosition(), engine::Vector3(3, 4));
    EXPECT_NEAR(box.GetTransform().GetEuler().z, 90, 0.01f);
    EXPECT_EQ(box.GetTransform().GetLocalScale(), engine::Vector3(2, 2, 1));
}

TEST_F(ObjectStepsTest, ASkippedRelativeMoveEndsWhereAPlayedOneDoes)
{
    // With the parent turned by 30 degrees, local and world axes differ, so a skip that mixed them
    // up would end somewhere else.
    AddObject("Parent").transform.SetEuler({0, 0, 30});
    box.Owner().SetParent(engine::scenes.FindObject("Parent"));
    const std::vector<std::shared_ptr<ActionTransform>> moves = {
        ActionTransform::CreateNew_TranslateBy(&box, {-1, 0}, 1), // back to the origin
        ActionTransform::CreateNew_RotateBy(&box, {0, 0, 40}, 1),
        ActionTransform::CreateNew_RotateBy(&box, {30, 90, 0}, 1),
        ActionTransform::CreateNew_ScaleBy(&box, {1, 1, 0}, 1)};
    for (const auto& move : moves)
    {
        for (const bool waits : {true, false})
        {
            std::vector<std::pair<engine::Vector3, engine::Quaternion>> ends;
            // 9 seconds outlast the move and the pause, so this round plays to its end. It has to
            // come first, because ends[0] is what the skips before the first frame and half way
            // through are measured against.
            for (const float skippedAt : {9.0f, 0.0f, 0.5f})
            {
                engine::Transform& place = box.GetTransform();
                place.SetLocalPosition({1, 0});
                place.SetLocalEuler({});
                move->willWait = waits;
                // The pause keeps the list running when the move does not wait. Otherwise the list
                // would be over at once and EndCutscene would have nothing to skip.
                ActionList& list = AddList({move, ActionPause::CreateNew(2)});
                list.Interact();
                Run(skippedAt);
                lists->EndCutscene();
                ends.emplace_back(place.GetLocalPosition(), place.GetLocalRotation());
            }
            for (const auto& end : ends)
            {
                EXPECT_LT((end.first - ends[0].first).Length(), 1e-4f);
                // A quaternion and its negative are the same rotation, so a dot product of -1 is
                // as good as 1.
                EXPECT_NEAR(std::abs(Dot(end.second, ends[0].second)), 1, 1e-4f);
            }
        }
    }
}
