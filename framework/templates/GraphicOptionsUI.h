#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Screen.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "templates/GraphicOptionsData.h"
#include <optional>
#include <string>
#include <vector>

namespace engine
{
class CanvasGroup;
class SceneObject;
class Toggle;
} // namespace engine

namespace Vel
{
class GVar;
class MenuCycle;
} // namespace Vel

namespace Vel::Templates::GraphicOptions
{

/// Lets the player choose the size and the quality of the picture. Lies on the canvas of a menu, whose button to apply
/// the choice calls `SaveAndApply`. The choice is kept in a global variable, which is best linked to the options.
///
/// Each list is an object with a dropdown, which may belong to a cycle element of the menu. The one for the quality
/// holds the engine's levels in their order, and then an entry for the player's own settings.
class GraphicOptionsUI : public engine::Component
{
    REFLECT(GraphicOptionsUI, engine::Component, globalStringVariable, minimumResolutionHeight, ignoreRefreshRates,
            supportedAspectRatios, unusedAdvancedOptions, resolutionDropdown, advancedOptionsCanvasGroup,
            fullScreenToggle, qualityPresetDropdown, antiAliasingDropdown, textureQualityDropdown, vSyncDropdown)
    REFLECT_OPERATIONS(SaveAndApply, Apply, OnSetQualityPreset, OnSetAdvancedOption)

public:
    /// What becomes of the advanced options while a level is chosen.
    enum class UnusedAdvancedOptions
    {
        Normal,
        Disabled, ///< they are hidden
        NonInteractable
    };

    std::string globalStringVariable = "GraphicOptionsData"; ///< its name
    int minimumResolutionHeight = 0;
    bool ignoreRefreshRates = false;                                           ///< each size is offered once
    std::vector<float> supportedAspectRatios = {1.7777778f, 1.6f, 2.3333333f}; ///< all when it is empty
    UnusedAdvancedOptions unusedAdvancedOptions = UnusedAdvancedOptions::Normal;
    engine::Ref<engine::SceneObject> resolutionDropdown;
    engine::Ref<engine::Toggle> fullScreenToggle;
    engine::Ref<engine::SceneObject> qualityPresetDropdown;
    engine::Ref<engine::CanvasGroup> advancedOptionsCanvasGroup; ///< around the next three
    engine::Ref<engine::SceneObject> antiAliasingDropdown;
    engine::Ref<engine::SceneObject> textureQualityDropdown;
    engine::Ref<engine::SceneObject> vSyncDropdown;

    void SaveAndApply();
    /// What is stored.
    void Apply();
    /// None when nothing valid is stored.
    std::optional<GraphicOptionsData> GetSaveData() const;

    /// Those that are offered.
    const std::vector<engine::Resolution>& Resolutions();
    bool ResolutionsAreEqual(const engine::Resolution& a, const engine::Resolution& b) const;
    std::string GetResolutionLabel(const engine::Resolution& resolution) const;
    static int AAToIndex(int level);

    /// The player has settings of his own.
    bool IsCustomQuality() const;
    void OnSetQualityPreset();
    void OnSetAdvancedOption();
    void UpdateAdvancedUIValues();

    // --- The lists ---

    static int GetDropdownValue(const engine::SceneObject* object);
    static int GetDropdownCount(const engine::SceneObject* object);
    /// Without a word to those who listen for changes.
    void SetDropdownValue(const engine::SceneObject* object, int value) const;
    void SetDropdownOptions(const engine::SceneObject* object, const std::vector<std::string>& labels) const;
    static void SetDropdownCaption(const engine::SceneObject* object, const std::string& text);

protected:
    void OnEnabled() override { UpdateUIValues(); }
    void OnStarted() override { AddDropdownEvents(); }

private:
    std::vector<engine::Resolution> resolutions; ///< made when first needed
    int nonCustomQualityLevel = 0;               ///< the level that was chosen last

    void UpdateUIValues();
    void UpdateResolutionList();
    void UpdateAdvancedGroup();
    void AddDropdownEvents();
    void OnQualityChanged(int /*value*/) { OnSetQualityPreset(); }
    void OnAdvancedChanged(int /*value*/) { OnSetAdvancedOption(); }
    GVar* FindVariable() const; ///< none, after a warning, when there is no such text
    MenuCycle* FindCycle(const engine::SceneObject* object) const;
};
ENUM_NAMES(GraphicOptionsUI::UnusedAdvancedOptions, Normal, Disabled, NonInteractable)

} // namespace Vel::Templates::GraphicOptions
