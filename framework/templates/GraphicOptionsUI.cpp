/*
 * Fills the lists of a graphics menu from what the engine holds, and turns the player's choice
 * into a stored record that is then applied. A change in the quality list leads to
 * `OnSetQualityPreset`, one in the advanced lists to `OnSetAdvancedOption`, and these two keep the
 * level and the advanced lists in step. `SaveAndApply` reads the lists and writes them as JSON to
 * the global variable, from which `Apply` reads them back. The offered resolutions are kept and
 * shared by these steps, since the stored index is a place among them.
 */
#include "templates/GraphicOptionsUI.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Toggle.h"
#include "engine/core/Text.h"
#include "engine/formats/RecordJson.h"
#include "engine/graphics/Quality.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuCycle.h"
#include "persistence/Options.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(Vel::Templates::GraphicOptions::GraphicOptionsUI)

namespace Vel::Templates::GraphicOptions
{

// --- Showing what holds now ---

void GraphicOptionsUI::UpdateUIValues()
{
    const std::optional<GraphicOptionsData> data = GetSaveData();
    const bool isAdvanced = data && data->UsingAdvancedOptions();

    UpdateResolutionList();
    if (fullScreenToggle) fullScreenToggle->SetOnSilently(engine::Screen::IsFullScreen());

    // The last entry stands for the player's own settings, so the list is one longer than the
    // engine's levels: 3 levels make 4 entries, and the custom one has index 3.
    const int optionCount = GetDropdownCount(qualityPresetDropdown);
    if (optionCount != std::ssize(engine::quality.GetLevels()) + 1)
        VelDebug::LogWarning("Quality Settings value mismatch - the GraphicOptions Menu's Quality Dropdown element's "
                             "values do not match the number listed in the project's Quality Settings.  The Dropdown "
                             "must list the available Quality Settings as options, followed by 'Custom', in order to "
                             "work correctly.",
                             this);
    nonCustomQualityLevel = engine::quality.GetLevel();
    // Has to come before `UpdateAdvancedUIValues`, which ends in a look at this list to tell
    // whether the settings are custom.
    SetDropdownValue(qualityPresetDropdown, isAdvanced ? optionCount - 1 : nonCustomQualityLevel);
    UpdateAdvancedUIValues();
}

void GraphicOptionsUI::UpdateResolutionList()
{
    const engine::Resolution current = engine::Screen::GetResolution();
    std::vector<std::string> labels;
    int chosen = -1;
    for (const engine::Resolution& resolution : Resolutions())
    {
        if (ResolutionsAreEqual(resolution, current)) chosen = static_cast<int>(labels.size());
        labels.push_back(GetResolutionLabel(resolution));
    }
    // A window may have any size. It is the last choice then, so that other settings can be applied without it.
    if (chosen < 0)
    {
        // With 3 resolutions on offer, the window's own size gets index 3, one past the end of
        // `Resolutions()`. `SaveAndApply` knows it by that.
        chosen = static_cast<int>(labels.size());
        labels.push_back(GetResolutionLabel(current));
    }
    SetDropdownOptions(resolutionDropdown, labels);
    SetDropdownValue(resolutionDropdown, chosen);
}

// Reads the engine and not the stored record, so the lists also follow a level that was set a
// moment ago and isn't saved yet.
void GraphicOptionsUI::UpdateAdvancedUIValues()
{
    SetDropdownValue(antiAliasingDropdown, AAToIndex(engine::quality.GetAntiAliasing()));
    SetDropdownValue(textureQualityDropdown, engine::quality.GetTextureLimit());
    SetDropdownValue(vSyncDropdown, engine::quality.GetVerticalSync());
    UpdateAdvancedGroup();
}

void GraphicOptionsUI::UpdateAdvancedGroup()
{
    if (!advancedOptionsCanvasGroup) return;

    switch (unusedAdvancedOptions)
    {
    case UnusedAdvancedOptions::Normal: break;
    case UnusedAdvancedOptions::Disabled: advancedOptionsCanvasGroup->Owner().SetActive(IsCustomQuality()); break;
    case UnusedAdvancedOptions::NonInteractable: advancedOptionsCanvasGroup->isInteractable = IsCustomQuality(); break;
    }
}

// --- What the player chooses ---

void GraphicOptionsUI::AddDropdownEvents()
{
    // The resolution list and the full screen toggle get no listener, as they change nothing here
    // until `SaveAndApply` reads them. A dropdown that isn't assigned is passed over.
    const auto listen = [this](const engine::SceneObject* object, auto operation)
    {
        auto* dropdown = object ? object->GetComponent<engine::Dropdown>() : nullptr;
        if (dropdown) dropdown->changed.Add(this, operation);
    };
    listen(qualityPresetDropdown, &GraphicOptionsUI::OnQualityChanged);
    for (const auto& dropdown : {antiAliasingDropdown, textureQualityDropdown, vSyncDropdown})
        listen(dropdown, &GraphicOptionsUI::OnAdvancedChanged);
}

bool GraphicOptionsUI::IsCustomQuality() const
{
    // Without a dropdown the value is 0 and the count less one is -1, so the settings don't pass
    // for custom.
    return GetDropdownValue(qualityPresetDropdown) == GetDropdownCount(qualityPresetDropdown) - 1;
}

void GraphicOptionsUI::OnSetQualityPreset()
{
    // The player's own settings begin with those that hold, and can now be changed.
    if (IsCustomQuality()) return UpdateAdvancedGroup();

    // Remembered for `SaveAndApply`, since the custom entry has no level of the engine behind it.
    nonCustomQualityLevel = GetDropdownValue(qualityPresetDropdown);
    // Takes effect at once, before anything is stored. It must precede the next call, which reads
    // the advanced values back from the engine.
    engine::quality.SetLevel(nonCustomQualityLevel, false);
    UpdateAdvancedUIValues();
}

// One changed value makes the whole choice the player's own, so the quality list moves to its last
// entry. The engine isn't touched before `SaveAndApply`.
void GraphicOptionsUI::OnSetAdvancedOption()
{
    SetDropdownValue(qualityPresetDropdown, GetDropdownCount(qualityPresetDropdown) - 1);
    UpdateAdvancedGroup();
}

// --- Storing and applying ---

void GraphicOptionsUI::SaveAndApply()
{
    if (GVar* variable = FindVariable())
    {
        GraphicOptionsData data;
        const int chosen = GetDropdownValue(resolutionDropdown);
        // An index past the offered ones means the window's own size. It is stored as -1, because
        // its place depends on how long the list is.
        data.screenResolutionIndex = chosen < std::ssize(Resolutions()) ? chosen : GraphicOptionsData::windowsOwnSize;
        data.isFullScreen = fullScreenToggle ? fullScreenToggle->IsOn() : engine::Screen::IsFullScreen();
        data.usingAdvancedOptions = IsCustomQuality();
        // With custom settings the list's index is no level of the engine, so the last real level
        // is stored. `GraphicOptionsData::Apply` sets that one and lays the three values over it.
        data.qualityPresetIndex =
            data.usingAdvancedOptions ? nonCustomQualityLevel : GetDropdownValue(qualityPresetDropdown);
        data.antiAliasingLevel = GetDropdownValue(antiAliasingDropdown);
        data.textureQualityLevel = GetDropdownValue(textureQualityDropdown);
        data.vSyncCount = GetDropdownValue(vSyncDropdown);

        variable->SetTextValue(engine::ToJson(&data, engine::FieldTypeOf<GraphicOptionsData>()));
        Options::SavePrefs(true);
    }
    // Works from the stored text and not from the lists, so nothing is applied when the variable
    // can't be found.
    Apply();
}

void GraphicOptionsUI::Apply()
{
    if (const std::optional<GraphicOptionsData> data = GetSaveData()) data->Apply(Resolutions());
}

std::optional<GraphicOptionsData> GraphicOptionsUI::GetSaveData() const
{
    const GVar* variable = FindVariable();
    // An empty text means that nothing was saved yet and gives no warning, unlike a text that
    // can't be read.
    if (!variable || variable->TextValue().empty()) return {};

    GraphicOptionsData data;
    if (engine::FromJson(variable->TextValue(), &data, engine::FieldTypeOf<GraphicOptionsData>())) return data;

    VelDebug::LogWarning("Variable " + globalStringVariable + " has invalid value: " + variable->TextValue(), this);
    return {};
}

GVar* GraphicOptionsUI::FindVariable() const
{
    GVar* variable = GlobalVariables::GetVariable(globalStringVariable);
    if (variable && variable->type == VariableType::String) return variable;

    VelDebug::LogWarning("Could not apply Graphic Options data because no Global String variable was found", this);
    return nullptr;
}

// --- Resolutions and samples ---

const std::vector<engine::Resolution>& GraphicOptionsUI::Resolutions()
{
    // The list is filtered once and then kept, so that an index means the same resolution for as
    // long as the component lives. When the filters leave nothing, the next call tries again.
    if (!resolutions.empty()) return resolutions;

    for (const engine::Resolution& resolution : engine::Screen::GetResolutions())
    {
        // The ratio has to equal a listed one exactly, as a float. With the default list 1920 x
        // 1080 gives 1.7777778 and passes, while 1366 x 768 gives about 1.7786 and is left out.
        const float aspectRatio = static_cast<float>(resolution.width) / static_cast<float>(resolution.height);
        const bool isSupported = supportedAspectRatios.empty() ||
                                 std::ranges::find(supportedAspectRatios, aspectRatio) != supportedAspectRatios.end();
        if (!isSupported || resolution.height < minimumResolutionHeight) continue;

        const auto isSame = [&](const engine::Resolution& other) { return ResolutionsAreEqual(other, resolution); };
        // Of one size at 60 and at 144 hz, just the first stays when refresh rates are ignored.
        // Otherwise both are offered.
        if (ignoreRefreshRates && std::ranges::any_of(resolutions, isSame)) continue;
        resolutions.push_back(resolution);
    }
    return resolutions;
}

bool GraphicOptionsUI::ResolutionsAreEqual(const engine::Resolution& a, const engine::Resolution& b) const
{
    return a.width == b.width && a.height == b.height &&
           (ignoreRefreshRates || a.GetRefreshRate() == b.GetRefreshRate());
}

std::string GraphicOptionsUI::GetResolutionLabel(const engine::Resolution& resolution) const
{
    const std::string size = engine::ToText(resolution.width) + " x " + engine::ToText(resolution.height);
    return ignoreRefreshRates ? size : size + " " + engine::ToText(resolution.GetRefreshRate()) + " hz";
}

int GraphicOptionsUI::AAToIndex(int level)
{
    // Searches by way of `IndexToAA`, so that the two can't drift apart: 4 samples give index 2. A
    // number other than 2, 4 or 8 gives 0.
    for (const int index : {1, 2, 3})
    {
        if (GraphicOptionsData::IndexToAA(index) == level) return index;
    }
    return 0;
}

// --- The lists ---

int GraphicOptionsUI::GetDropdownValue(const engine::SceneObject* object)
{
    const auto* dropdown = object ? object->GetComponent<engine::Dropdown>() : nullptr;
    return dropdown ? dropdown->GetValue() : 0;
}

int GraphicOptionsUI::GetDropdownCount(const engine::SceneObject* object)
{
    const auto* dropdown = object ? object->GetComponent<engine::Dropdown>() : nullptr;
    return dropdown ? static_cast<int>(dropdown->options.size()) : 0;
}

void GraphicOptionsUI::SetDropdownValue(const engine::SceneObject* object, int value) const
{
    // A cycle element is set in place of the dropdown, which is touched here only when no such
    // element is found.
    if (MenuCycle* cycle = FindCycle(object)) return cycle->SetValue(value);

    auto* dropdown = object ? object->GetComponent<engine::Dropdown>() : nullptr;
    // Has to be silent: `UpdateAdvancedUIValues` comes through here, and a notice would call
    // `OnSetAdvancedOption`, which would turn a level just chosen into the custom entry.
    if (dropdown) dropdown->SetValueSilently(value);
}

void GraphicOptionsUI::SetDropdownOptions(const engine::SceneObject* object,
                                          const std::vector<std::string>& labels) const
{
    // It fills its dropdown anew whenever the menu is laid out.
    if (MenuCycle* cycle = FindCycle(object)) cycle->optionsArray = labels;

    auto* dropdown = object ? object->GetComponent<engine::Dropdown>() : nullptr;
    if (!dropdown) return;

    dropdown->options = labels;
    dropdown->Refresh();
}

void GraphicOptionsUI::SetDropdownCaption(const engine::SceneObject* object, const std::string& text)
{
    const auto* dropdown = object ? object->GetComponent<engine::Dropdown>() : nullptr;
    if (dropdown && dropdown->caption) dropdown->caption->text = text;
}

// Looks in the menu that lies on this component's canvas. The result is null without an object,
// without such a menu, or when the element is of another kind, and the callers then work on the
// dropdown alone.
MenuCycle* GraphicOptionsUI::FindCycle(const engine::SceneObject* object) const
{
    const PlayerMenus* menus = KickStarter::playerMenus();
    const Menu* menu = object && menus ? menus->GetMenuWithCanvas(GetComponent<engine::Canvas>()) : nullptr;
    return menu ? engine::Cast<MenuCycle>(menu->GetElementWithSceneObject(object)) : nullptr;
}

} // namespace Vel::Templates::GraphicOptions
