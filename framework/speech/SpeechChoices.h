#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Where the shapes of a speaking mouth come from.
enum class LipSyncMode
{
    Off = 0,
    FromSpeechText = 1,
    ReadPamelaFile = 2,
    ReadSapiFile = 3,
    ReadPapagayoFile = 4,
    PackageLipSync2D = 5, ///< another package's; only the closed mouth is ours
    Custom = 6
};
ENUM_NAMES(LipSyncMode, Off, FromSpeechText, ReadPamelaFile, ReadSapiFile, ReadPapagayoFile, PackageLipSync2D, Custom)

enum class LipSyncOutput
{
    Portrait,
    PortraitAndSceneObject,
    SceneObjectTexture
};
ENUM_NAMES(LipSyncOutput, Portrait, PortraitAndSceneObject, SceneObjectTexture)

/// Which source plays the sound of text that appears letter by letter.
enum class SpeechScrollAudioSource
{
    SFX,
    Speech
};
ENUM_NAMES(SpeechScrollAudioSource, SFX, Speech)

enum class IfSkipWhileScrolling
{
    DisplayFullText,
    SkipToNextWaitToken,
    EndLine,
    DoNothing
};
ENUM_NAMES(IfSkipWhileScrolling, DisplayFullText, SkipToNextWaitToken, EndLine, DoNothing)

/// How the voice and the lip-sync file of a line are found.
enum class ReferenceSpeechFiles
{
    ByDirectReference,
    ByNamingConvention,
    ByAssetBundle,
    ByAddressable
};
ENUM_NAMES(ReferenceSpeechFiles, ByDirectReference, ByNamingConvention, ByAssetBundle, ByAddressable)

// Which of the lines that are being said a menu shows, or a step ends

enum class SpeechMenuLimit
{
    All,
    BlockingOnly,
    BackgroundOnly
};
ENUM_NAMES(SpeechMenuLimit, All, BlockingOnly, BackgroundOnly)

enum class SpeechMenuType
{
    All,
    CharactersOnly,
    NarrationOnly,
    SpecificCharactersOnly,
    AllExceptSpecificCharacters
};
ENUM_NAMES(SpeechMenuType, All, CharactersOnly, NarrationOnly, SpecificCharactersOnly, AllExceptSpecificCharacters)

enum class SpeechProximityLimit
{
    NoLimit,
    LimitByDistanceToPlayer,
    LimitByDistanceToCamera
};
ENUM_NAMES(SpeechProximityLimit, NoLimit, LimitByDistanceToPlayer, LimitByDistanceToCamera)

} // namespace Vel
