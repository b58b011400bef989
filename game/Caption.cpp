#include "game/Caption.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "interaction/input/MouseState.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Caption)

void Caption::OnCreated()
{
    renderer = GetComponent<engine::TextRenderer>();
}

void Caption::Say(const std::string& text)
{
    if (renderer) renderer->text = text;
    timeShown = 0;
    timeLeft =
        text.empty() ? 0 : std::max(shortestTime, secondsPerLetter * static_cast<float>(engine::CountCodePoints(text)));
}

void Caption::OnFrame()
{
    if (!IsTalking()) return;

    timeShown += engine::clock.GetFrameTime();
    timeLeft -= engine::clock.GetFrameTime();
    if (!IsTalking() || IsClickedAway()) Clear();
}

bool Caption::IsClickedAway() const
{
    const Vel::PlayerInput* input = Vel::KickStarter::playerInput();
    return input && timeShown > clickDelay && input->GetMouseState() == Vel::MouseState::SingleClick;
}
