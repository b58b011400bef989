#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Rect.h"
#include "engine/scene/Component.h"

namespace engine
{
class Texture;
}

namespace Vel
{

class CursorIcon;
class CursorIconBase;
class CursorManager;
class Hotspot;
class InvInstance;
class Menu;
class SettingsManager;

/// The cursor: whether it shows, what it looks like, and the verb that the player has chosen.
class PlayerCursor : public engine::Component
{
    REFLECT(PlayerCursor, engine::Component)

public:
    /// What the next click does: a place in the list of verbs, or one of these.
    static constexpr int noVerb = -1;
    static constexpr int selectedItem = -2;

    engine::Ref<Menu> limitCursorToMenu; ///< which it can't leave

    void OnInitialiseScene();
    // Called by the frame driver
    void UpdateCursor();
    /// Chooses what the next click does, where that follows from what is under the cursor. Late in the frame.
    void UpdateChoice();
    void DrawCursor();

    // --- The choice. Choosing a verb, or none, deselects the item. ---

    int GetSelectedCursor() const { return selectedCursor; }
    /// The verb's ID; -1 for none.
    int GetSelectedCursorID() const;
    void SetSelectedCursor(int value);
    void SetCursor(const CursorIcon* icon);
    void SetCursorFromID(int iconID);
    void ResetSelectedCursor() { SetSelectedCursor(noVerb); }
    /// The verb that shows, when scripts decide what a click does.
    void SetSelectedCursorID(int iconID);

    virtual bool IsInWalkMode() const;
    /// The second button has switched from using to examining.
    bool ContextCycleExamine() const;

    // --- How it shows ---

    void SetForceOffCursor(bool isOff) { forceOffCursor = isOff; }
    /// That of the system's pointer.
    void SetCursorVisibility(bool state);
    void SetHardwareCursor(engine::Texture* texture, engine::Vector2 clickOffset);
    /// The pixel that clicks, from the picture's upper left.
    static engine::Vector2 GetHotPoint(const engine::Texture& texture, engine::Vector2 clickOffset);
    /// For a cursor that others draw.
    void SetUICursor(engine::Texture* texture, engine::Vector2 clickOffset);
    engine::Texture* GetCurrentCursorTexture() const;

protected:
    void OnEnabled() override;
    void OnApplicationQuit() override;

private:
    struct View;

    int selectedCursor = -10; ///< nothing yet, until the scene starts
    int manualCursorID = -1;
    bool contextCycleExamine = false;

    bool forceOffCursor = false;
    bool showCursor = false;
    bool canShowHardwareCursor = false; ///< the system's, where the framework draws none
    bool isDrawingHiddenCursor = false;
    bool hasPicture = false; ///< in this frame, for the system's pointer or the engine's UI

    // Drawn last
    engine::Ref<CursorIconBase> activeIcon;
    engine::Ref<CursorIconBase> activeLookIcon;
    engine::Ref<engine::Texture> currentCursorTexture;
    engine::Vector2 currentClickOffset;

    // The pulse of a selected item
    float pulse = 0;        ///< from 0 to 1
    int pulseDirection = 0; ///< 0 to begin anew

    void OnChangeLanguage(int language);

    // --- The frame ---

    bool IsSystemPointerShown() const;
    bool IsCursorShown() const;
    void UpdateCycling(const SettingsManager& settings, const CursorManager& manager);
    void CycleCursors();
    void CycleCursorsBack();
    /// Goes on to the item that was selected last, where items belong to the cycle.
    bool ReselectItem();
    int FindVerb(int iconID) const;
    bool IsOnScreen() const;
    void Choose(const View& view);
    void ChooseCycled(int iconID);

    // --- Drawing ---

    void DrawHidden();
    void DrawVisible(const View& view);
    bool DrawByHotspot(const View& view);
    bool DrawForGameState(const View& view);
    void DrawForSelectedItem(const View& view);
    void DrawForVerb(const View& view);

    void DrawMainCursor(const View& view);
    void DrawMouseOverCursor(const View& view);
    void DrawHotspotCursor(const View& view);
    void DrawInventoryIcons(const View& view);
    void DrawUseAndExamine(const View& view, int useIconID, bool canUse, bool canExamine);
    void DrawCycleCursor(const View& view, int iconID);
    void DrawInventoryCursor(const View& view);
    void DrawActiveInventoryCursor(const View& view);
    void UpdatePulse(float speed);

    void DrawIcon(CursorIconBase* icon, bool isExamine = false, bool canAnimate = true, float offset = 0);
    void DrawTexture(engine::Texture* texture);
    void ShowPicture(engine::Texture* texture, engine::Vector2 clickOffset);
};

} // namespace Vel
