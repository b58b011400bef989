/*
 * Turns requests such as HighlightOn, Flash or Pulse into a change of brightness on the colours of
 * materials. The gradual requests only set the state, the direction and the timer; _Update then
 * moves the timer on, reads the intensity from the curve and writes the colours, while the instant
 * requests also write them at once. OnCreated has to run first, as it records the materials with
 * their original colours. Writes multiply those originals, so brightening does not add up over the
 * frames.
 */
#include "interaction/hotspots/Highlight.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::Highlight)

namespace Vel
{

void Highlight::OnCreated()
{
    auto* ownRenderer = GetComponent<engine::Renderer>();
    engine::Material* material =
        ownRenderer && !ownRenderer->materials.empty() ? ownRenderer->materials.front().Get() : nullptr;
    constexpr const char* baseColor = "_BaseColor";
    // Falls back only when the first material lacks the default colour and has this one; otherwise
    // the default name stays.
    if (material && !material->FindColor(colorProperty) && material->FindColor(baseColor)) colorProperty = baseColor;
    if (!brightenMaterials) return;

    std::vector<engine::Renderer*> found;
    if (affectChildren) found = Owner().GetComponentsInChildren<engine::Renderer>(true);
    else if (ownRenderer) found.push_back(ownRenderer);

    const std::string property = ColorProperty();
    for (engine::Renderer* renderer : found)
    {
        for (std::size_t part = 0; part < renderer->materials.size(); ++part)
        {
            // Parts without the colour are left out. The colour is stored by value here, before
            // any brightening changes it.
            const engine::Color* color = renderer->GetOwnMaterial(part)->FindColor(property);
            if (color) materials.push_back({renderer, part, *color});
        }
    }
    if (materials.empty())
    {
        VelDebug::LogWarning("Highlight component " + GetName() + " (" + GetType().GetName() +
                                 ") has no associated Materials that use the property '" + ColorProperty() + "'",
                             this);
    }
}

void Highlight::OnEnabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void Highlight::OnStarted()
{
    // OnEnabled skips the registration when there is no state handler yet, so it is tried again
    // here. Where both succeed, Register gets the same object twice.
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void Highlight::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);
}

std::string Highlight::ColorProperty() const
{
    // The object's own choice comes before that of the settings, and the detected name comes last.
    if (!highlightMaterialPropertyOverride.empty()) return highlightMaterialPropertyOverride;

    const std::string& ofSettings = KickStarter::settingsManager()->highlightMaterialPropertyOverride;
    return ofSettings.empty() ? colorProperty : ofSettings;
}

float Highlight::MinHighlight() const
{
    return highlightCurve.keys.empty() ? 1 : highlightCurve.keys.front().value;
}

void Highlight::SetMinHighlight(float minHighlight)
{
    // Takes the intensity above normal: 0.4 makes the first key 1.4, and negative values count as
    // 0. As the first key is where fades start and end, they follow the new minimum too.
    if (!highlightCurve.keys.empty()) highlightCurve.keys.front().value = std::max(minHighlight, 0.0f) + 1;
}

float Highlight::GetFlashAlpha(float original) const
{
    if (highlightState == HighlightState::Flash) return highlight - 1;
    // Takes off a share of what is left, so the caller has to pass the result back in. At 0.02
    // seconds a frame that is a tenth: 1, 0.9, 0.81.
    return engine::Lerp(original, 0, engine::clock.GetFrameTime() * 5);
}

// --- What is asked for ---

/// A fade that is under way goes back from where it is.
void Highlight::Turn(Direction newDirection)
{
    const bool isAtRest = highlightState == HighlightState::None;
    const bool isFading = !isAtRest && direction != Direction::Hold && currentTimer > 0;
    // Turning round mirrors the timer. With a fadeTime of 0.3, a fade in that is 0.1 seconds old
    // goes on as a fade out at 0.2, which is the same third of the curve. A finished fade mirrors
    // to about 0 and so runs in full.
    if (isAtRest || direction != newDirection) currentTimer = isFading ? fadeTime - currentTimer : 0;
    highlightState = HighlightState::Normal;
    direction = newDirection;
}

void Highlight::HighlightOn()
{
    // Repeated requests neither restart the fade nor run the events again. A flash or a pulse is
    // taken over.
    if (highlightState == HighlightState::On) return;
    if (highlightState == HighlightState::Normal && direction == Direction::In) return;

    Turn(Direction::In);
    CallEvents(onHighlightOn);
}

void Highlight::HighlightOff()
{
    // Nothing to fade, but onHighlightOff still runs.
    if (highlight == 1 || highlightState == HighlightState::None) return HighlightOffInstant();

    Turn(Direction::Out);
    CallEvents(onHighlightOff);
}

void Highlight::HighlightOnInstant()
{
    highlightState = HighlightState::On;
    direction = Direction::In;
    // A timer at its end makes AdvanceFade give 1, and lets a later Turn start the fade out from
    // its beginning.
    currentTimer = fadeTime;
    UpdateMaterials();
    CallEvents(onHighlightOn);
}

void Highlight::HighlightOffInstant()
{
    highlightState = HighlightState::None;
    currentTimer = fadeTime;
    highlight = MinHighlight(); // nobody else sees to that while interaction is off
    UpdateMaterials();
    CallEvents(onHighlightOff);
}

void Highlight::Flash()
{
    // A flash may replace a fade out, but not a highlight that is on or coming on, nor a flash
    // under way.
    const bool isFadingOut = highlightState != HighlightState::Flash && direction == Direction::Out;
    if (highlightState != HighlightState::None && !isFadingOut) return;

    highlightState = HighlightState::Flash;
    direction = Direction::In;
    currentTimer = 0;
    CallEvents(onHighlightOn);
}

void Highlight::CancelFlash()
{
    // Once the flash is on its way out, another call must not restart it or run onHighlightOff
    // again.
    if (highlightState != HighlightState::Flash || direction == Direction::Out) return;

    direction = Direction::Out;
    currentTimer = 0;
    CallEvents(onHighlightOff);
}

void Highlight::Pulse()
{
    highlightState = HighlightState::Pulse;
    direction = Direction::In;
    currentTimer = 0;
}

void Highlight::CallEvents(const std::vector<engine::DesignerCall>& calls) const
{
    if (!callEvents) return;
    for (const engine::DesignerCall& call : calls)
        call.Run();
}

// --- Each frame ---

void Highlight::_Update()
{
    if (highlightState == HighlightState::None)
    {
        // SetMinHighlight can move the minimum at rest, so materials are written only when it has
        // changed.
        if (engine::Approximately(highlight, MinHighlight())) return;

        highlight = MinHighlight();
        return UpdateMaterials();
    }

    const bool isPulse = highlightState == HighlightState::Pulse;
    switch (direction)
    {
    case Direction::In:
    {
        const float part = AdvanceFade();
        highlight = highlightCurve.Evaluate(part);
        if (part < 1) break;

        if (isPulse || highlightState == HighlightState::Flash)
        {
            // A pulse turns back at once, while a flash holds first. Both need the timer from 0
            // for their next stretch.
            direction = isPulse ? Direction::Out : Direction::Hold;
            currentTimer = 0;
        }
        else highlightState = HighlightState::On;
        break;
    }
    case Direction::Hold:
        currentTimer += engine::clock.GetFrameTime();
        // With a flashHoldTime of 0 the hold ends on its first frame.
        if (currentTimer >= flashHoldTime) CancelFlash();
        break;

    case Direction::Out:
    {
        // Reads the same curve backwards: 0.15 seconds into a fade of 0.3 gives 0.5, an intensity
        // of 1.5 on the default curve.
        const float part = 1 - AdvanceFade();
        highlight = highlightCurve.Evaluate(part);
        if (part > 0) break;

        highlight = MinHighlight();
        if (isPulse)
        {
            direction = Direction::In;
            currentTimer = 0;
        }
        else highlightState = HighlightState::None;
        break;
    }
    }
    UpdateMaterials();
}

/// How much of the fade is done.
float Highlight::AdvanceFade()
{
    // The last step may pass fadeTime, as in 0.29 + 0.02 = 0.31, so callers compare with "less
    // than 1" and "more than 0", not for equality. A fadeTime of 0 counts as done and avoids the
    // division.
    currentTimer = currentTimer < fadeTime ? currentTimer + engine::clock.GetFrameTime() : fadeTime;
    return fadeTime > 0 ? currentTimer / fadeTime : 1;
}

void Highlight::UpdateMaterials()
{
    const std::string property = ColorProperty();
    for (const BrightenedMaterial& brightened : materials)
    {
        engine::Material* material =
            brightened.renderer ? brightened.renderer->GetOwnMaterial(brightened.part) : nullptr;
        engine::Color* color = material ? material->FindColor(property) : nullptr;
        const engine::Color& original = brightened.originalColor;
        // Alpha keeps its original value, so brightening does not change transparency.
        if (color) *color = {original.r * highlight, original.g * highlight, original.b * highlight, original.a};
    }
}

} // namespace Vel
