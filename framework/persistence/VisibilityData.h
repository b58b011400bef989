#pragma once
#include "persistence/RememberData.h"

namespace Vel
{

/// Whether and how a renderer is seen.
struct VisibilityData : RememberData
{
    REFLECT_RECORD(VisibilityData, RememberData, isOn, isFading, isFadingIn, fadeTime, fadeStartTime, fadeAlpha,
                   useDefaultTintMap, tintMapID, tintIntensity, colourR, colourG, colourB, colourA)

    bool isOn = false;
    bool isFading = false;
    bool isFadingIn = false;
    float fadeTime = 0;
    float fadeStartTime = 0;
    float fadeAlpha = 0;
    bool useDefaultTintMap = false;
    int tintMapID = 0; ///< constant ID; 0 for none
    float tintIntensity = 0;
    float colourR = 0, colourG = 0, colourB = 0, colourA = 0;
};

} // namespace Vel
