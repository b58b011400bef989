#include "actions/engine/ActionPause.h"
#include "actions/object/ActionSendMessage.h"
#include "actions/object/ActionSpriteFade.h"
#include "actions/object/ActionTransform.h"
#include "camera/SpriteFader.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "interaction/dragging/Moveable.h"
#include "navigation/Marker.h"
#include "scripting/GVar.h"
#include "tests/scripting/ScriptTest.h"

using namespace Vel;

class ObjectStepsTest : public ScriptTest
{
protected:
    Moveable& box = Add<Moveable>("Box");

    engine::Vector3 GetPosition() const { return box.GetTransform().GetLocalPosition(); }
};

TEST_F(ObjectStepsTest, AWaitTakesItsTimeOrOneFrame)
{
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

TEST_F(ObjectStepsTest, MovesAnObjectOverTimeAndSkipsToWhereItWouldHaveEnded)
{
    const auto move = ActionTransform::CreateNew_TranslateBy(&box, {2, 0}, 1);
    move->willWait = true;
    ActionList& list = AddList({move, Step("there")});
    list.Interact();
    Run(0.5);
    EXPECT_NEAR(GetPosition().x, 1, 0.05f);
    EXPECT_EQ(TakeLog(), Log());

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
    turn->doEulerRotation = true;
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
            for (const float skippedAt : {9.0f, 0.0f, 0.5f})
            {
                engine::Transform& place = box.GetTransform();
                place.SetLocalPosition({1, 0});
                place.SetLocalEuler({});
                move->willWait = waits;
                ActionList& list = AddList({move, ActionPause::CreateNew(2)});
                list.Interact();
                Run(skippedAt);
                lists->EndCutscene();
                ends.emplace_back(place.GetLocalPosition(), place.GetLocalRotation());
            }
            for (const auto& end : ends)
            {
                EXPECT_LT((end.first - ends[0].first).Length(), 1e-4f);
                EXPECT_NEAR(std::abs(Dot(end.second, ends[0].second)), 1, 1e-4f);
            }
        }
    }
}
