#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Screen.h"
#include "engine/math/Rect.h"
#include "engine/resources/Asset.h"
#include "menus/AppearType.h"
#include "speech/SpeechChoices.h"
#include <string>
#include <vector>

namespace engine
{
class Canvas;
class RectTransform;
} // namespace engine

namespace Vel
{

class Hotspot;
class InvInstance;
class MenuElement;

/// One of the game's menus.
class Menu : public engine::Asset
{
    REFLECT(Menu, engine::Asset, title, toggleKey, ignoreMouseClicks, appearType, oneMenuPerSpeech, speechMenuLimit,
            speechMenuType, limitToCharacters, speechProximityLimit, speechProximityDistance, forceSubtitles, elements)

public:
    std::string title;
    std::string toggleKey; ///< the named input that turns it on and off
    bool ignoreMouseClicks = false;
    AppearType appearType = AppearType::Manual;
    std::vector<engine::Ref<MenuElement>> elements;

    // The lines that it shows while they are said
    bool oneMenuPerSpeech = false; ///< one copy for each line
    SpeechMenuLimit speechMenuLimit = SpeechMenuLimit::All;
    SpeechMenuType speechMenuType = SpeechMenuType::All;
    std::string limitToCharacters; ///< their names, separated by ";"
    SpeechProximityLimit speechProximityLimit = SpeechProximityLimit::NoLimit;
    float speechProximityDistance = 10;
    bool forceSubtitles = false; ///< also where the player wants none

    // An interaction menu is open for one of them.
    engine::Ref<Hotspot> forHotspot;
    engine::Ref<InvInstance> forInvInstance;

    void TurnOn(bool /*doFade*/ = true) { isEnabled = true; }
    void TurnOff(bool /*doFade*/ = true) { isEnabled = false; }
    bool IsOn() const { return isEnabled; }
    bool IsVisible() const { return isEnabled; }
    /// Shown by copies, one for each line or hotspot.
    bool GetsDuplicated() const
    {
        return oneMenuPerSpeech && (appearType == AppearType::OnHotspot || appearType == AppearType::WhenSpeechPlays);
    }
    /// Rather than by the framework itself.
    bool IsEngineUI() const { return false; }
    /// On which it lies then, with the part that bounds it.
    engine::Canvas* RuntimeCanvas() const { return nullptr; }
    engine::Ref<engine::RectTransform> rectTransform;
    /// In pixels from the upper left.
    engine::Rect GetRect() const
    {
        return {0, 0, static_cast<float>(engine::Screen::GetWidth()), static_cast<float>(engine::Screen::GetHeight())};
    }
    /// Places its elements anew, after a change.
    void Recalculate() {}
    /// Shows the verbs, and perhaps the items, that the hotspot has an interaction for.
    void MatchInteractions(Hotspot* hotspot, bool includeInventory);
    void MatchInteractions(InvInstance* invInstance, bool includeInventory);

private:
    bool isEnabled = false;
};

} // namespace Vel
