/*
 * Tests the shared helpers of AdvGame: expanding tokens in texts, formulas, easing and blending,
 * directions and points seen by the main camera, text effects, and the routing of sounds to mixer
 * groups. The fixture fills the runtime variables, languages and settings that the helpers read
 * from KickStarter, so a test has to set these up before it calls them. Drawing is checked by
 * rendering a small component into memory and reading the pixels back.
 */
#include "engine/audio/AudioSource.h"
#include "engine/audio/MixerGroup.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/VelScreen.h"
#include "persistence/ConstantID.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/AnimLayer.h"
#include "scripting/CharDirection.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/MoveMethod.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/TextEffects.h"
#include "scripting/Variables.h"
#include "sound/SoundType.h"
#include "speech/RuntimeLanguages.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;
using engine::Vector2;
using engine::Vector3;

namespace
{

/// Draws a thick green bar with red around it.
class BarWithEffect : public engine::Component
{
    REFLECT(BarWithEffect, engine::Component)

public:
    std::string text = "I";
    float opacity = 1;
    TextEffects effects = TextEffects::None;
    engine::GuiStyle style;

protected:
    void OnGui() override
    {
        style.size = 80;
        style.isBold = true;
        style.color = engine::Color::Green;
        // This fades everything drawn after it, the effect's colour included, which the last part
        // of the drawing test relies on.
        engine::gui.color.a = opacity;
        // The box spans 50 to 150 from top to bottom, so the middle row of the 240 pixel high
        // picture, 120, runs through it.
        AdvGame::DrawTextEffect({100, 50, 100, 100}, text, style, engine::Color::Red, style.color, 8, effects);
    }
};

class AdvGameTest : public FrameworkTest
{
protected:
    static std::shared_ptr<GVar> MakeText(int id, const std::string& text)
    {
        const auto variable = std::make_shared<GVar>();
        variable->id = id;
        variable->type = VariableType::String;
        variable->textVal = text;
        return variable;
    }

    static void AddGlobal(int id, const std::string& text)
    {
        KickStarter::runtimeVariables()->globalVars.push_back(MakeText(id, text));
    }

    // For an Integer the value is the number itself, for a GlobalVariable it is the ID of the
    // variable.
    static std::shared_ptr<ActionParameter> MakeParameter(int id, ParameterType type, int value)
    {
        const auto parameter = std::make_shared<ActionParameter>(id);
        parameter->parameterType = type;
        parameter->intValue = value;
        return parameter;
    }

    // The answer contains a token of its own, so a test can see that answers are expanded too: key
    // "x" ends as "<key x one>" if variable 1 is "one".
    static std::string AnswerToken(const std::string& key, const std::string& value)
    {
        return "<" + key + " " + value + " [var:1]>";
    }
};

} // namespace

REGISTER_TYPE(BarWithEffect)

// --- Tokens ---

TEST_F(AdvGameTest, ExpandsTokens)
{
    AddGlobal(1, "one");
    AddGlobal(2, "two");
    AddGlobal(3, "see [var:2]");
    // This has the same ID as a global variable but another text, so a mix-up of the two lists
    // would show.
    KickStarter::localVariables()->localVars.push_back(MakeText(1, "here"));
    KickStarter::runtimeVariables()->SetCustomToken(5, "custom [var:1]");
    AddLine(7, "Hello [var:1]");

    auto& door = AddObject("Door");
    // A component variable is named by the object's constant ID and then its own ID, here 123 and
    // 4.
    door.AddComponent<Variables>().vars.push_back(MakeText(4, "open"));
    door.AddComponent<ConstantID>().SetManualID(123);
    RunFrame();

    // Tokens that are malformed, unclosed or name something unknown stay in the text as they are.
    // Tokens within variables and lines are expanded as well, but those in a custom token are not.
    // The parameter token stays because no parameters are passed.
    const std::pair<std::string, std::string> cases[] = {
        {"plain ] text", "plain ] text"},
        {"[var:1], [var:2], [var:1]", "one, two, one"},
        {"[Var:1] [VAR:1] [var: 1 ]", "one [VAR:1] one"},
        {"[var:99] [var:1]", "[var:99] [var:1]"}, // only the first of a kind is looked at
        {"[var:99] [Var:1]", "[var:99] one"},
        {"[var:] [Var:x] [localvar:1", "[var:] [Var:x] [localvar:1"},
        {"[var:3]", "see two"},
        {"[localvar:1]", "here"},
        {"[compvar:123:4] [compvar:0:4]", "open [compvar:0:4]"},
        {"[compvar:123] [var:1:]", "[compvar:123] [var:1:]"},
        {"[line:7]", "Hello one"},
        {"[token:5]", "custom [var:1]"},
        {"[param:0]", "[param:0]"},
    };
    for (const auto& [text, expanded] : cases)
        EXPECT_EQ(AdvGame::ConvertTokens(text), expanded);
}

TEST_F(AdvGameTest, ALineWithABlankTranslationShowsTheOriginal)
{
    // The second language has an entry for this line, but an empty one, so it must fall back to
    // the original text.
    AddLine(6, "Door", {""});
    for (const int language : {0, 1})
    {
        KickStarter::options()->optionsData.language = language;
        EXPECT_EQ(AdvGame::ConvertTokens("[line:6]"), "Door");
    }
}

TEST_F(AdvGameTest, ExpandsParameterTokens)
{
    AddGlobal(1, "one");
    KickStarter::runtimeVariables()->globalVars.back()->label = "First";
    // Two parameters share the ID 0. The first one wins, so the 9 never appears.
    const ActionParameters parameters = {MakeParameter(0, ParameterType::GlobalVariable, 1),
                                         MakeParameter(0, ParameterType::Integer, 9),
                                         MakeParameter(1, ParameterType::Integer, 3)};

    const std::string text = "[param:0] [paramval:0] [paramlabel:0] [paramval:1] [var:1]";
    // For a variable, param gives its ID, paramval its value and paramlabel its label. The
    // ordinary [var:1] is left for ConvertTokens, which expands both kinds in the next check.
    EXPECT_EQ(AdvGame::ConvertParameterTokens(text, parameters, 0), "1 one First 3 [var:1]");
    EXPECT_EQ(AdvGame::ConvertTokens(text, 0, nullptr, parameters), "1 one First 3 one");
}

TEST_F(AdvGameTest, AsksTheGameForItsOwnTokens)
{
    AddGlobal(1, "one");
    // The empty key is passed over. A token with a known key vanishes when nobody answers, while
    // one with an unknown key stays.
    KickStarter::runtimeVariables()->SetTextEventTokenKeys({"", "key"});
    EXPECT_EQ(AdvGame::ConvertTokens("a[key:x]b[other:x]"), "ab[other:x]");

    EventManager::OnRequestTextTokenReplacement.Add(&AnswerToken);
    EXPECT_EQ(AdvGame::ConvertTokens("[key:x] [key:x] [key:]"), "<key x one> <key x one> [key:]");
    EXPECT_EQ(AdvGame::ConvertTokens("[key:x] [key:y]"), "<key x one> <key y one>");
    // Taken away so that the next listener is the only one to answer.
    EventManager::OnRequestTextTokenReplacement.Remove(&AnswerToken);

    // What it leaves as it is, is asked for no more than others, and in nobody's way.
    static int questions = 0;
    // The plus sign turns the lambda into a plain function pointer, so that Add and Remove are
    // given the same value. It cannot capture anything then, hence the static counter.
    const auto answerSome = +[](const std::string& /*key*/, const std::string& value)
    {
        ++questions;
        // For "x" the answer is the very token that was asked about. Asking again each time it
        // turns up would never end.
        return value == "x" ? "[key:x]" : value;
    };
    EventManager::OnRequestTextTokenReplacement.Add(answerSome);
    EXPECT_EQ(AdvGame::ConvertTokens("[key:x] [key:y]"), "[key:x] y");
    EXPECT_EQ(questions, 3);
    EventManager::OnRequestTextTokenReplacement.Remove(answerSome);
}

TEST_F(AdvGameTest, EndsTheExpansionOfTextsThatContainThemselves)
{
    AddGlobal(1, "[var:1]");
    AddGlobal(2, "a[var:2]");
    // This one doubles with every round, so an expansion limited by rounds alone could still grow
    // enormous. The size check below covers that.
    AddGlobal(3, "[var:3][var:3]");

    engine::LogCapture log;
    for (const char* text : {"[var:1]", "[var:2]", "[var:3]", "[var:3]"})
    {
        EXPECT_LT(AdvGame::ConvertTokens(text).size(), 200'000u);
    }
    // Four conversions leave three lines, as many as there are different texts: the repeated one
    // adds none.
    EXPECT_EQ(log.Lines().size(), 3u);
}

// --- Texts ---

TEST_F(AdvGameTest, EscapesSeparators)
{
    EXPECT_EQ(AdvGame::PrepareStringForSaving("a:b|c"), "a*COLON*b*PIPE*c");
    EXPECT_EQ(AdvGame::PrepareStringForLoading("a*COLON*b*PIPE*c"), "a:b|c");
}

TEST_F(AdvGameTest, JoinsLabelsInReadingOrder)
{
    KickStarter::speechManager()->Languages = {{.name = "English"}, {.name = "Arabic", .isRightToLeft = true}};
    // The languages in use are a separate set filled from the speech manager, so this must follow
    // the assignment above.
    KickStarter::runtimeLanguages()->TransferFromManager();

    EXPECT_EQ(AdvGame::CombineLanguageString("Use", "key", 0), "Use key");
    // The last argument turns off the space between the parts. An empty part brings no space
    // either, as the next two checks show.
    EXPECT_EQ(AdvGame::CombineLanguageString("Use", "key", 1, false), "Usekey");
    EXPECT_EQ(AdvGame::CombineLanguageString("", "key", 1), "key");
    EXPECT_EQ(AdvGame::CombineLanguageString("Use", "", 0), "Use");
}

TEST_F(AdvGameTest, FindsFreeNames)
{
    EXPECT_EQ(AdvGame::UniqueName("Box"), "Box");
    AddObject("Box");
    AddObject("Box2");
    // The name without a number counts as the first, so numbering starts at 2, and with "Box2"
    // taken the next is 3.
    EXPECT_EQ(AdvGame::UniqueName("Box"), "Box3");
    for (int number = 3; number < 30; ++number)
        AddObject("Box" + std::to_string(number));
    // Everything up to "Box29" is taken by now. The search ends at 19 and returns that name
    // without going on to 30.
    EXPECT_EQ(AdvGame::UniqueName("Box"), "Box19");
}

TEST_F(AdvGameTest, CalculatesFormulas)
{
    // Operators of equal rank go from left to right, so "8 div 2/2" is 4/2. The remainder takes
    // the sign of the first number, and a minus may follow another operator.
    const std::pair<const char*, double> results[] = {
        {"7/2", 3.5},  {"7%2", 1},       {"-7 mod 2", -1},   {"2*-3", -6}, {"2+3*4", 14}, {"(2+3)*4", 20},
        {"10-3-2", 5}, {"8 div 2/2", 2}, {" .5 + 1. ", 1.5}, {"--3", 3},   {"3--2", 5},   {"-(1+2)*2", -6},
    };
    for (const auto& [formula, result] : results)
        EXPECT_DOUBLE_EQ(AdvGame::CalculateFormula(formula), result) << formula;

    EXPECT_TRUE(std::isinf(AdvGame::CalculateFormula("1/0")));
    // These give "not a number", which is unequal even to itself and so needs isnan. A single word
    // counts as an unknown value, unlike "two words" below, which is an error.
    for (const char* formula : {"", "  ", "word", "2*word3", "0/0"})
        EXPECT_TRUE(std::isnan(AdvGame::CalculateFormula(formula))) << formula;

    // Formulas that cannot be parsed give 0 and a message with the whole formula. The long run of
    // brackets makes sure that deep nesting ends in the same way and does not exhaust the stack.
    for (const std::string& formula : {std::string("2^3"), std::string("2 3"), std::string("1,5"), std::string("(2"),
                                       std::string("2)"), std::string("+3"), std::string("1.2.3"), std::string("2+"),
                                       std::string("()"), std::string("two words"), std::string(100'000, '(')})
    {
        engine::LogCapture log;
        EXPECT_EQ(AdvGame::CalculateFormula(formula), 0);
        EXPECT_TRUE(log.Contains("Cannot compute formula: " + formula));
    }
}

// --- Movement ---

TEST_F(AdvGameTest, EasesMovement)
{
    const engine::Curve curve = engine::Curve::Linear(2, 10, 4, 30);
    EXPECT_FLOAT_EQ(AdvGame::Interpolate(0.5f, MoveMethod::Linear), 0.5f);
    // Progress beyond 1 is not cut off.
    EXPECT_FLOAT_EQ(AdvGame::Interpolate(1.5f, MoveMethod::Linear), 1.5f);
    EXPECT_FLOAT_EQ(AdvGame::Interpolate(0.5f, MoveMethod::Smooth), 0.5f);
    // The expected numbers are parts of a sine wave: (1 - cos 45°) / 2 here, then 1 - cos 45° for
    // EaseIn and sin 45° for EaseOut.
    EXPECT_FLOAT_EQ(AdvGame::Interpolate(0.25f, MoveMethod::Curved), 0.14644661f);
    EXPECT_FLOAT_EQ(AdvGame::Interpolate(0.5f, MoveMethod::EaseIn), 0.29289322f);
    EXPECT_FLOAT_EQ(AdvGame::Interpolate(0.5f, MoveMethod::EaseOut), 0.70710678f);
    // Without a curve the movement counts as finished. With one, progress is spread over the
    // curve's own time span: halfway from 2 to 4 is 3, where the value is 20.
    EXPECT_FLOAT_EQ(AdvGame::Interpolate(0.5f, MoveMethod::CustomCurve), 1);
    EXPECT_FLOAT_EQ(AdvGame::Interpolate(0.5f, MoveMethod::CustomCurve, curve), 20);

    const double start = engine::clock.GetTime();
    Run(0.5);
    // Half a second of a two second movement is a quarter. A length of zero gives 1 at once, so
    // nothing is divided by it.
    EXPECT_NEAR(AdvGame::Interpolate(start, 2, MoveMethod::Linear), 0.25f, 1e-3f);
    EXPECT_FLOAT_EQ(AdvGame::Interpolate(start, 0, MoveMethod::Linear), 1);
}

TEST_F(AdvGameTest, BlendsBeyondTheEnds)
{
    const auto turn = [](float degrees) { return engine::Quaternion::FromEuler({0, 0, degrees}); };

    EXPECT_FLOAT_EQ(AdvGame::Lerp(2, 4, 1.5f), 5);
    EXPECT_EQ(AdvGame::Lerp(Vector3(0, 1), Vector3(2, 1), -0.5f), Vector3(-1, 1));
    // The short way from 350 to 10 degrees is 20 degrees, so one and a half times that leads to
    // 380, which is 20. Three quarters of it lead to 365, which is 5.
    EXPECT_NEAR(AdvGame::Lerp(turn(350), turn(10), 1.5f).ToEuler().z, 20, 1e-3);
    EXPECT_NEAR(AdvGame::Lerp(turn(350), turn(10), 0.75f).ToEuler().z, 5, 0.1);
}

// --- The main camera's view ---

TEST_F(AdvGameTest, FindsDirectionsOnTheScreen)
{
    auto& camera = *KickStarter::CameraMain();
    // The camera's size is half the height of its view, so this is the number of pixels for one
    // unit of the world. From {1, 1} to {3, 0} is two units right and one down.
    const float pixels = static_cast<float>(VelScreen::height()) / (2 * camera.size);
    EXPECT_LT(engine::Distance(AdvGame::GetScreenDirection({1, 1}, {3, 0}), {2 * pixels, -pixels}), 0.01f);
    EXPECT_FLOAT_EQ(AdvGame::SignedAngle({0, 1}, {1, 0}), -90);

    settings->cameraPerspective = CameraPerspective::TwoD;
    settings->movingTurning = MovingTurning::Engine2D;
    // Up on the screen points into the depth of the scene here. Diagonals have a length of one, so
    // each part of DownRight is about 0.7071.
    EXPECT_EQ(AdvGame::GetCharLookVector(CharDirection::Up), Vector3(0, 0, 1));
    EXPECT_EQ(AdvGame::GetCharLookVector(CharDirection::Left), Vector3(-1, 0, 0));
    EXPECT_NEAR(AdvGame::GetCharLookVector(CharDirection::DownRight).z, -0.7071f, 1e-3f);

    settings->movingTurning = MovingTurning::TopDown;
    EXPECT_EQ(AdvGame::GetCharLookVector(CharDirection::Down), camera.GetTransform().GetForward());
}

TEST_F(AdvGameTest, FindsTheGroundBehindAPoint)
{
    // The layers need their names before the one in the settings can be looked up below.
    engine::layers.SetNames({"Default", "NavMesh"});
    auto& camera = *KickStarter::CameraMain();
    camera.isOrthographic = false;
    camera.GetTransform().SetPosition({0, 0, -10});

    auto& ground = Add<engine::BoxCollider3D>("Ground");
    // Nearly flat, so that the ray meets it at a depth of 10 within the tolerance.
    ground.size = {4, 4, 0.001f};
    ground.GetTransform().SetPosition({0, 0, 10});
    // The ground is not on the navigation layer yet, so the point comes back unchanged.
    EXPECT_EQ(AdvGame::GetScreenNavMesh({0.5f, 0, 0}), Vector3(0.5f, 0, 0));

    ground.Owner().layer = engine::layers.Find(settings->navMeshLayer);
    // The point is 10 units in front of the camera and the ground 20, so the ray is twice as far
    // to the side when it gets there: 0.5 becomes 1.
    const Vector3 seen = AdvGame::GetScreenNavMesh({0.5f, 0, 0});
    EXPECT_NEAR(seen.x, 1, 1e-3f);
    EXPECT_NEAR(seen.z, 10, 1e-3f);

    // The ground is 20 units away, so a ray of 15 falls short and the point comes back unchanged
    // again.
    settings->navMeshRaycastLength = 15;
    EXPECT_EQ(AdvGame::GetScreenNavMesh({0.5f, 0, 0}), Vector3(0.5f, 0, 0));
}

TEST_F(AdvGameTest, MovesTheVanishingPoint)
{
    auto& camera = *KickStarter::CameraMain();
    camera.isOrthographic = false;
    const engine::Matrix4 centred = AdvGame::SetVanishingPoint(camera, {});
    EXPECT_EQ(centred.elements, camera.GetProjection().elements);

    // The first element of a perspective projection is twice the near distance divided by the
    // width of the near plane, solved here for the width. Moving by half that width shifts the
    // centre to the edge, which puts 1 in the third column and leaves the scale alone.
    const float width = 2 * camera.near / centred(0, 0);
    const engine::Matrix4 moved = AdvGame::SetVanishingPoint(camera, {width / 2, 0}, true);
    EXPECT_NEAR(moved(0, 2), 1, 1e-5f);
    EXPECT_NEAR(moved(0, 0), centred(0, 0), 1e-5f);
}

// --- Drawing, sound, clips ---

TEST_F(AdvGameTest, MakesSquareBoxes)
{
    const auto width = static_cast<float>(VelScreen::width());
    const auto height = static_cast<float>(VelScreen::height());
    // Both sides are a tenth of the screen's width, so the box is square on a screen that is not.
    const engine::Rect box = AdvGame::GUIBox(0.5f, 0.5f, 0.1f);
    EXPECT_FLOAT_EQ(box.width, width / 10);
    EXPECT_FLOAT_EQ(box.height, width / 10);
    EXPECT_EQ(box.Center(), Vector2(width / 2, height / 2));
    // A position given in pixels counts from the bottom and the box from the top, so 20 becomes
    // height - 20.
    EXPECT_EQ(AdvGame::GUIBox(Vector2(10, 20), 0.1f).Center(), Vector2(10, height - 20));
}

TEST_F(AdvGameTest, DrawsOutlinesAndShadows)
{
    constexpr int width = 320, height = 240;
    engine::painter.OpenInMemory(width, height);
    auto& bar = Add<BarWithEffect>();
    bar.style.background = &engine::resources.Create<engine::Texture>();
    RunFrame();

    // The colours that a line through the middle of the bar crosses
    const auto getColors = [&](TextEffects effects)
    {
        bar.effects = effects;
        RunFrame();
        engine::Texture picture;
        picture.SetPixels(width, height, engine::painter.ReadPixels());
        std::string colors;
        for (int x = 0; x < width; ++x)
        {
            const engine::Color color = picture.GetPixel(x, height / 2);
            // Only almost full colours count, which leaves out the blended edges. A colour is
            // noted when it differs from the last one noted, so an outlined bar reads "rgr"
            // however thick it is.
            const char name = color.g > 0.9f ? 'g' : color.r > 0.9f ? 'r' : '.';
            if (name != '.' && !colors.ends_with(name)) colors += name;
        }
        return colors;
    };
    // Without an effect the call draws nothing at all, not even the plain text.
    EXPECT_EQ(getColors(TextEffects::None), "");
    EXPECT_EQ(getColors(TextEffects::Outline), "rgr");
    EXPECT_EQ(getColors(TextEffects::Shadow), "gr");
    // Drawing takes the background out of the style, but the text colour must be back to what it
    // was.
    EXPECT_FALSE(bar.style.background);
    EXPECT_EQ(bar.style.color, engine::Color::Green);

    // What is coloured in the text has black around it.
    bar.text = "<color=lime>I</color>";
    EXPECT_EQ(getColors(TextEffects::OutlineAndShadow), "g");

    // Half faded, all of it is half as bright.
    bar.text = "I";
    bar.opacity = 0.5f;
    bar.effects = TextEffects::Outline;
    RunFrame();
    engine::Texture picture;
    picture.SetPixels(width, height, engine::painter.ReadPixels());
    float brightest = 0;
    for (int x = 0; x < width; ++x)
        brightest = std::max(brightest, picture.GetPixel(x, height / 2).r);
    // Copies of the text that overlap must not add up. Two half faded layers on black would
    // already reach 0.75.
    EXPECT_NEAR(brightest, 0.5f, 0.02f);
}

TEST_F(AdvGameTest, RoutesSoundsToMixerGroups)
{
    auto& group = engine::resources.Create<engine::MixerGroup>("Effects");
    group.mixer = &engine::resources.Create<engine::AudioMixer>();
    group.mixer->parameters = {{.name = "sfxVolume"}};
    settings->sfxMixerGroup = &group;
    auto& source = Add<engine::AudioSource>("Radio");

    // Volume is not controlled through mixer groups yet, so neither this call nor the next may
    // change anything.
    AdvGame::AssignMixerGroup(&source, SoundType::SFX);
    AdvGame::SetMixerVolume(&group, "sfxVolume", 0);
    EXPECT_FALSE(source.mixerGroup);
    EXPECT_EQ(group.mixer->GetDecibels("sfxVolume"), 0);

    settings->volumeControl = VolumeControl::AudioMixerGroups;
    engine::LogCapture log;
    // Only the group for effects is set, so music has nowhere to go and the log must name the
    // source and the kind of sound.
    AdvGame::AssignMixerGroup(&source, SoundType::Music);
    EXPECT_TRUE(log.Contains("Radio") && log.Contains("music"));
    AdvGame::AssignMixerGroup(&source, SoundType::SFX);
    EXPECT_EQ(source.mixerGroup, &group);

    // Decibels are 20 times the base 10 logarithm of the volume, so half is about -6. Silence
    // would be minus infinity and is set to -80.
    for (const auto& [volume, decibels] : {std::pair(0.5f, -6.0206f), {1.0f, 0.0f}, {0.0f, -80.0f}})
    {
        AdvGame::SetMixerVolume(&group, "sfxVolume", volume);
        EXPECT_NEAR(group.mixer->GetDecibels("sfxVolume"), decibels, 1e-3f);
    }
}

TEST_F(AdvGameTest, NumbersAnimationLayers)
{
    EXPECT_EQ(AdvGame::GetAnimLayerInt(AnimLayer::Neck), 4);
    EXPECT_EQ(AdvGame::GetAnimLayerInt(AnimLayer::Head), 6);
}
