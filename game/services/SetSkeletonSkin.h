/*
 * Declares a step with two ways to name its figure; isPlayer chooses between them, and both end in
 * the same private reference.
 */
#pragma once
#include "scripting/Action.h"

namespace engine
{
class Skeleton;
}

/// Dresses a figure in another of its skins.
class SetSkeletonSkin : public Vel::Action
{
    REFLECT(SetSkeletonSkin, Vel::Action, playerID, playerParameterID, isPlayer, skeletonWithSkinID,
            skeletonWithSkinParameterID, skeletonWithSkin, skin)
    STEP(Object, "Set Skeleton Skin", "Set Skeleton Skin")

public:
    // Read only when isPlayer is on, while the skeletonWithSkin fields count only when it is off.
    int playerID = -1;
    int playerParameterID = -1;
    bool isPlayer = false; ///< the player's figure, which `PlayerCustomData` names
    int skeletonWithSkinID = 0;
    int skeletonWithSkinParameterID = -1;
    engine::Ref<engine::Skeleton> skeletonWithSkin;
    int skin = 0;

    void AssignValues(const Vel::ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<engine::Skeleton> runtimeSkeletonWithSkin;
};
