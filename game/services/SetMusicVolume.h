#pragma once
#include "scripting/Action.h"

namespace Vel
{
class Music;
}

class SetMusicVolume : public Vel::Action
{
    REFLECT(SetMusicVolume, Vel::Action, volume, volumeParameterID)
    STEP(Custom, "Set Music Volume", "Set Music Volume")

public:
    float volume = 0; ///< from 0 to 1, as a part of what the player has chosen
    int volumeParameterID = -1;

    void AssignValues(const Vel::ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<Vel::Music> music;
};
