#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/reflect/Reflect.h"
#include "interaction/hotspots/SelectItemMode.h"
#include <string>

namespace engine
{
class SceneObject;
}

namespace Vel
{

class ActionListAsset;
class Hotspot;
class Interaction;
class InvInstance;

/// What the player character does before an interaction runs.
enum class PlayerAction
{
    DoNothing,
    TurnToFace,
    WalkTo,
    WalkToMarker
};
ENUM_NAMES(PlayerAction, DoNothing, TurnToFace, WalkTo, WalkToMarker)

/// What happens when the player does one certain thing with a hotspot.
class Button : public engine::Object
{
    REFLECT(Button, engine::Object, interaction, assetFile, customScriptObject, customScriptFunction, isDisabled, invID,
            iconID, selectItemMode, playerAction, doubleClickDoesNotSnapPlayerToMarker, setProximity, proximity,
            faceAfter, isBlocking, stopPlayer, parameterID, invParameterID)

public:
    // Which of these runs is the hotspot's choice.
    engine::Ref<Interaction> interaction;
    engine::Ref<ActionListAsset> assetFile;
    engine::Ref<engine::SceneObject> customScriptObject;
    std::string customScriptFunction; ///< the name of one of that object's operations

    bool isDisabled = false;
    int invID = 0;   ///< the item that it is for
    int iconID = -1; ///< the verb that it is for; -1 for none
    SelectItemMode selectItemMode = SelectItemMode::Use;

    PlayerAction playerAction = PlayerAction::DoNothing;
    bool doubleClickDoesNotSnapPlayerToMarker = false;
    bool setProximity = false; ///< WalkTo ends within `proximity` of the hotspot
    float proximity = 1;
    bool faceAfter = false;  ///< turns to the hotspot, or as its marker does, after the walk
    bool isBlocking = false; ///< the way there is part of the cutscene
    bool stopPlayer = true;  ///< with DoNothing

    // The script's parameters that take the hotspot and the item; -1 for none
    int parameterID = -1;
    int invParameterID = -1;

    Button() = default;
    /// A copy, which stops the player in any case.
    Button(const Button& button);
    /// Takes over all but `selectItemMode` and `stopPlayer`.
    void CopyButton(const Button& button);

    /// Whether a designer has made anything of it.
    bool IsButtonModified() const;
    /// The verb or the item, and the hotspot, as the player reads them.
    std::string GetFullLabel(const Hotspot* hotspot, const InvInstance* invInstance, int language) const;
    /// For designers.
    std::string ToString() const;
};

} // namespace Vel
