#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <string>
#include <vector>

namespace engine
{
class EventSystem;
class Texture;
} // namespace engine

namespace Vel
{

class Menu;

/// The game's menus, as designed.
class MenuManager : public engine::Asset
{
    REFLECT(MenuManager, engine::Asset, eventSystem, menus, globalDepth, pauseTexture, scaleTextEffects,
            keyboardControlWhenPaused, keyboardControlWhenCutscene, keyboardControlWhenDialogOptions,
            autoSelectValidRaycasts, horizontalInputAxis, verticalInputAxis, useAddressables, hasUpgraded)

public:
    engine::Ref<engine::EventSystem> eventSystem; ///< a template, for menus on canvases; a plain one when there is none
    std::vector<engine::Ref<Menu>> menus;
    int globalDepth = 0;                       ///< of all menus in the GUI pass
    engine::Ref<engine::Texture> pauseTexture; ///< covers the game behind menus that pause it
    bool useAddressables = false;              ///< canvases are loaded by name when they are needed
    bool scaleTextEffects = false;             ///< outlines and shadows grow with the screen
    // Keys and controllers move from one menu element to the next, and no cursor shows
    bool keyboardControlWhenPaused = true;
    bool keyboardControlWhenCutscene = false;
    bool keyboardControlWhenDialogOptions = true;
    std::string horizontalInputAxis = "Horizontal";
    std::string verticalInputAxis = "Vertical";
    bool autoSelectValidRaycasts = false; ///< what a cursor of keys or a controller lies on is selected
    bool hasUpgraded = false;             ///< the two above hold as they are, whatever the input method

    /// Once: where there is a mouse or a finger, they leave the keys alone.
    void Upgrade();
};

} // namespace Vel
