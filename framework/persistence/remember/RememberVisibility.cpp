/*
 * Records and restores whether an object is seen, along with its sprite's fade or colour and its
 * tint. Target settles which object that is: the owner of the chosen renderer, or else the
 * component's own. Show switches visibility both at the start of a scene and on load, and Fill
 * reads the state back in the same order of precedence. A change to one needs the same change to
 * the other.
 */
#include "persistence/remember/RememberVisibility.h"
#include "characters/FollowTintMap.h"
#include "effects/LimitVisibility.h"
#include "effects/SpriteFader.h"
#include "engine/canvas/Canvas.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::RememberVisibility)

namespace Vel
{

const engine::SceneObject& RememberVisibility::Target()
{
    const engine::Renderer* renderer = Find(rendererToSave);
    return renderer ? renderer->Owner() : Owner();
}

void RememberVisibility::OnInitialiseScene()
{
    if (Find(rendererToSave) || affectChildren) Show(startState == Vel_OnOff::On);
}

void RememberVisibility::Show(bool isOn)
{
    const engine::SceneObject& target = Target();
    // The first of these that exists takes the state: LimitVisibility, the renderer, then the
    // canvas. LimitVisibility works in reverse, so on means not locked off.
    if (auto* limit = target.GetComponent<LimitVisibility>()) limit->SetIsLockedOff(!isOn);
    else if (rendererToSave) rendererToSave->SetEnabled(isOn);
    else if (auto* canvas = target.GetComponent<engine::Canvas>()) canvas->SetEnabled(isOn);

    if (!affectChildren) return;
    for (engine::Renderer* renderer : target.GetComponentsInChildren<engine::Renderer>(true))
        renderer->SetEnabled(isOn);
}

bool RememberVisibility::Fill(VisibilityData& data)
{
    const engine::SceneObject& target = Target();
    const auto* sprite = target.GetComponent<engine::SpriteRenderer>();
    // With a fader the colour fields are left alone, and Apply makes the same choice when it reads
    // them.
    if (const auto* fader = target.GetComponent<SpriteFader>())
    {
        data.isFading = fader->IsFading();
        if (data.isFading)
        {
            data.isFadingIn = fader->FadeType() == FadeType::fadeIn;
            data.fadeTime = fader->FadeTime();
            data.fadeStartTime = static_cast<float>(fader->FadeStartTime());
        }
        data.fadeAlpha = fader->GetOpacity();
    }
    else if (saveColour && sprite)
    {
        data.colourR = sprite->color.r;
        data.colourG = sprite->color.g;
        data.colourB = sprite->color.b;
        data.colourA = sprite->color.a;
    }
    if (const auto* follower = target.GetComponent<FollowTintMap>()) follower->SaveData(data);

    const auto* limit = target.GetComponent<LimitVisibility>();
    const auto* canvas = target.GetComponent<engine::Canvas>();
    // One renderer speaks for those below, since Show gives them all the same state; with none the
    // object counts as off.
    const auto* firstBelow = affectChildren ? target.GetComponentInChildren<engine::Renderer>(true) : nullptr;
    if (limit) data.isOn = !limit->IsLockedOff();
    else if (rendererToSave) data.isOn = rendererToSave->IsEnabled();
    else if (canvas) data.isOn = canvas->IsEnabled();
    else data.isOn = firstBelow && firstBelow->IsEnabled();
    return true;
}

void RememberVisibility::Apply(const VisibilityData& data)
{
    const engine::SceneObject& target = Target();
    auto* sprite = target.GetComponent<engine::SpriteRenderer>();
    if (auto* fader = target.GetComponent<SpriteFader>())
    {
        // The record holds opacity while the fader is set by progress, hence the conversion. It
        // serves both a fade that goes on and one that has ended.
        const float progress = fader->ToProgress(data.fadeAlpha);
        if (data.isFading)
        {
            fader->Fade(data.isFadingIn ? FadeType::fadeIn : FadeType::fadeOut, data.fadeTime, progress);
        }
        else
        {
            fader->EndFade();
            fader->SetAlpha(progress);
        }
    }
    else if (saveColour && sprite) sprite->color = {data.colourR, data.colourG, data.colourB, data.colourA};

    if (auto* follower = target.GetComponent<FollowTintMap>()) follower->LoadData(data);
    Show(data.isOn);
    // Show may just have changed the lock, so this has to come after it.
    if (auto* limit = target.GetComponent<LimitVisibility>()) limit->LookAgain();
}

} // namespace Vel
