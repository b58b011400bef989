/*
 * Declares the sprite fade step, whose fadeSpeed serves both as the fade's duration and as the
 * time to wait.
 */
#pragma once
#include "camera/FadeType.h"
#include "scripting/Action.h"

namespace Vel
{

class SpriteFader;

class ActionSpriteFade : public Action
{
    REFLECT(ActionSpriteFade, Action, spriteFader, constantID, parameterID, fadeType, fadeSpeed)
    NEEDS(spriteFader)
    STEP(Object, "Fade sprite", "Fades a sprite in or out.")

public:
    engine::Ref<SpriteFader> spriteFader;
    int constantID = 0;
    int parameterID = -1;
    FadeType fadeType = FadeType::fadeIn;
    // A larger value makes a slower fade. It starts at 0 here, while CreateNew uses 1 unless told
    // otherwise.
    float fadeSpeed = 0; ///< seconds

    static std::shared_ptr<ActionSpriteFade> CreateNew(SpriteFader* spriteFader, FadeType fadeType, float fadeSpeed = 1,
                                                       bool waitUntilFinish = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    void Skip() override;
    // Matches the wait that Run returns when it starts the fade.
    float SkippedTime() const override { return willWait ? fadeSpeed : 0; }

private:
    engine::Ref<SpriteFader> runtimeSpriteFader;
};

} // namespace Vel
