#pragma once
#include "engine/math/Curve.h"
#include "scripting/ActionParameter.h"
#include <string>

namespace engine
{
class AnimationClip;
class AudioSource;
class Camera;
class ClipPlayer;
class MixerGroup;
class SceneObject;
struct Color;
struct GuiStyle;
struct Matrix4;
struct Quaternion;
struct Rect;
enum class ClipBlend;
enum class ClipWrap;
} // namespace engine

namespace Vel
{

class ActionListAsset;
class Char;
class Conversation;
class LocalVariables;
class References;
class RuntimeActionList;
enum class AnimLayer;
enum class CharDirection;
enum class MoveMethod;
enum class SoundType;
enum class TextEffects;

/// What every part of the framework needs for texts, scripts, movement and drawing.
class AdvGame
{
public:
    // --- Texts ---

    /// Replaces "[var:3]" and its like by what they stand for, in the player's language.
    static std::string ConvertTokens(const std::string& text);
    /// Without local variables, "[localvar:3]" means those of the current scene.
    static std::string ConvertTokens(const std::string& text, int languageNumber,
                                     const LocalVariables* localVariables = nullptr,
                                     const ActionParameters& parameters = {});
    /// The same for a formula, which needs numbers as they are rather than as they are shown.
    static std::string ConvertFormulaTokens(const std::string& formula, int languageNumber,
                                            const LocalVariables* localVariables, const ActionParameters& parameters);
    /// Only "[param:0]", "[paramval:0]" and "[paramlabel:0]".
    static std::string ConvertParameterTokens(const std::string& text, const ActionParameters& parameters,
                                              int languageNumber);

    // Save strings join records with "|" and fields with ":", which must not occur inside a value.
    static std::string PrepareStringForSaving(const std::string& text);
    static std::string PrepareStringForLoading(const std::string& text);
    /// As "1,2.5,3".
    static std::string VectorToText(const engine::Vector3& vector);
    /// Zero for a text that isn't made of three parts.
    static engine::Vector3 ParseVector(const std::string& text);

    /// The parts of a label, such as "Use" and "key", in the order of the language.
    static std::string CombineLanguageString(const std::string& string1, const std::string& string2, int languageIndex,
                                             bool separateWithSpace = true);
    /// The name with a number behind it when an object has it already.
    static std::string UniqueName(const std::string& name);

    /// Numbers with + - * / % and parentheses. 0 for anything else, after a warning; but a word counts as "not a
    /// number", and so does the empty formula.
    static double CalculateFormula(const std::string& formula);

    static References* GetReferences();

    // --- Running list assets: none when there is nothing to run ---

    static RuntimeActionList* RunActionListAsset(ActionListAsset* asset, Conversation* endConversation, int index,
                                                 bool doSkip, bool addToSkipQueue);
    /// With a value for one parameter; -1 for none.
    static RuntimeActionList* RunActionListAsset(ActionListAsset* asset, int parameterID = -1, int parameterValue = 0);
    /// With an object for the first parameter.
    static RuntimeActionList* RunActionListAsset(ActionListAsset* asset, engine::SceneObject* parameterValue);
    static RuntimeActionList* RunActionListAsset(ActionListAsset* asset, int index, bool addToSkipQueue);
    static RuntimeActionList* RunActionListAsset(ActionListAsset* asset, Conversation* endConversation);
    static RuntimeActionList* SkipActionListAsset(ActionListAsset* asset, int index = 0,
                                                  Conversation* endConversation = nullptr);

    // --- Movement: where something is between its start (0) and its end (1) ---

    /// The curve is for CustomCurve, from its first key to its last.
    static float Interpolate(float weight, MoveMethod moveMethod, const engine::Curve& customCurve = {});
    /// In game time; goes on beyond 1 when the duration is over.
    static float Interpolate(double startTime, float duration, MoveMethod moveMethod,
                             const engine::Curve& customCurve = {});

    // The part may lie outside of 0 to 1.
    static float Lerp(float from, float to, float t);
    static engine::Vector3 Lerp(const engine::Vector3& from, const engine::Vector3& to, float t);
    static engine::Quaternion Lerp(const engine::Quaternion& from, const engine::Quaternion& to, float t);

    // --- The scene as the main camera sees it ---

    /// In degrees; negative when `to` lies clockwise of `from`.
    static float SignedAngle(engine::Vector2 from, engine::Vector2 to);
    /// From one point to the other on the screen, in pixels.
    static engine::Vector2 GetScreenDirection(const engine::Vector3& origin, const engine::Vector3& target);
    /// The walkable ground that is seen at the same place; the point itself when there is none.
    static engine::Vector3 GetScreenNavMesh(const engine::Vector3& target);
    /// Where in the world a direction on the screen leads, or one as the character sees it.
    static engine::Vector3 GetCharLookVector(CharDirection direction, const Char* character = nullptr);

    /// The camera's projection with its vanishing point out of the middle.
    static engine::Matrix4 SetVanishingPoint(const engine::Camera& camera, engine::Vector2 perspectiveOffset,
                                             bool accountForFieldOfView = false);
    static engine::Matrix4 PerspectiveOffCenter(float left, float right, float bottom, float top, float near,
                                                float far);

    // --- Drawing in the GUI pass. Sizes are parts of the screen's width, so that a box is square. ---

    static engine::Rect GUIRect(float centreX, float centreY, float width, float height);
    static engine::Rect GUIBox(float centreX, float centreY, float size);
    /// Around a point in pixels from the lower left.
    static engine::Rect GUIBox(engine::Vector2 screenPosition, float size);

    /// Takes the background out of the style once it is drawn, and leaves it with the inner colour.
    static void DrawTextEffect(const engine::Rect& place, const std::string& text, engine::GuiStyle& style,
                               const engine::Color& outColor, const engine::Color& inColor, float size,
                               TextEffects textEffects);

    // --- Sound: only where the settings leave volumes to mixer groups ---

    /// Unless the source has a group already.
    static void AssignMixerGroup(engine::AudioSource* audioSource, SoundType soundType);
    static void SetMixerVolume(const engine::MixerGroup* group, const std::string& parameter, float volume);

    // --- Clip animation ---

    static int GetAnimLayerInt(AnimLayer animLayer);

    // Each begins the clip anew, under its own name. A mixing bone is the only part that it moves; without a player or
    // a clip nothing happens.
    static void AddAnimClip(engine::ClipPlayer* animation, int layer, engine::AnimationClip* clip,
                            engine::ClipBlend blendMode, engine::ClipWrap wrapMode,
                            engine::SceneObject* mixingBone = nullptr);
    static void PlayAnimClip(engine::ClipPlayer* animation, int layer, engine::AnimationClip* clip,
                             engine::ClipBlend blendMode, engine::ClipWrap wrapMode, float fadeTime = 0,
                             engine::SceneObject* mixingBone = nullptr, bool reverse = false);
    /// Stands still at this part of the clip, from 0 to 1.
    static void PlayAnimClipFrame(engine::ClipPlayer* animation, int layer, engine::AnimationClip* clip,
                                  engine::ClipBlend blendMode, engine::ClipWrap wrapMode,
                                  engine::SceneObject* mixingBone, float normalisedFrame);
    /// Removes what doesn't play.
    static void CleanUnusedClips(engine::ClipPlayer* animation);
};

} // namespace Vel
