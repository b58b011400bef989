#pragma once
#include "engine/reflect/Reflect.h"
#include "persistence/HotspotUseData.h"
#include "persistence/ScriptData.h"
#include <string>
#include <vector>

namespace Vel
{

/// The part of a saved game that belongs to no player and no scene. Every service fills its own fields.
struct MainData
{
    REFLECT_VALUE(MainData, currentPlayerID, timeScale, previousSceneIndex, previousSceneName, runtimeVariablesData,
                  customTokenData, menuLockData, menuVisibilityData, menuElementVisibilityData, menuJournalData,
                  activeArrows, activeConversation, selectedInventoryID, isGivingItem, cursorIsOff, inputIsOff,
                  interactionIsOff, menuIsOff, movementIsOff, cameraIsOff, triggerIsOff, playerIsOff,
                  canKeyboardControlMenusDuringGameplay, toggleCursorState, musicQueueData, lastMusicQueueData,
                  musicTimeSamples, lastMusicTimeSamples, oldMusicTimeSamples, ambienceQueueData, lastAmbienceQueueData,
                  ambienceTimeSamples, lastAmbienceTimeSamples, oldAmbienceTimeSamples, movementMethod,
                  activeAssetLists, activeInputsData, timersData, spokenLinesData, globalObjectivesData,
                  persistentScriptData, hotspotUse, conversationTime, fadeType, fadeDuration, fadeTimer, fadeAlpha,
                  sceneNames, slotLabel, isAtSceneStart)

    int currentPlayerID = 0; ///< also kept up to date during play
    float timeScale = 0;
    int previousSceneIndex = 0;
    std::string previousSceneName;
    std::string runtimeVariablesData; ///< global variables, but for those that belong to the options
    std::string customTokenData;
    std::string menuLockData;
    std::string menuVisibilityData;
    std::string menuElementVisibilityData;
    std::string menuJournalData;
    int activeArrows = 0;        ///< constant ID of the active screen-arrow prompt; 0 for none
    int activeConversation = 0;  ///< constant ID; 0 for none
    int selectedInventoryID = 0; ///< -1 when nothing is selected
    bool isGivingItem = false;
    bool cursorIsOff = false;
    bool inputIsOff = false;
    bool interactionIsOff = false;
    bool menuIsOff = false;
    bool movementIsOff = false;
    bool cameraIsOff = false;
    bool triggerIsOff = false;
    bool playerIsOff = false;
    bool canKeyboardControlMenusDuringGameplay = false;
    int toggleCursorState = 0; ///< 1 for on, 2 for off; nothing writes it any more
    std::string musicQueueData;
    std::string lastMusicQueueData; ///< the queue as it stood before its last change
    int musicTimeSamples = 0;       ///< position in the current track; 0 when none plays
    int lastMusicTimeSamples = 0;
    std::string oldMusicTimeSamples; ///< positions in earlier tracks
    std::string ambienceQueueData;
    std::string lastAmbienceQueueData;
    int ambienceTimeSamples = 0;
    int lastAmbienceTimeSamples = 0;
    std::string oldAmbienceTimeSamples;
    int movementMethod = 0; ///< a `MovementMethod`
    std::string activeAssetLists;
    std::string activeInputsData;
    std::string timersData;
    std::string spokenLinesData;                  ///< IDs of the lines that play only once and have been spoken
    std::string globalObjectivesData;             ///< those that are not per player
    std::vector<ScriptData> persistentScriptData; ///< objects on the persistent engine object
    HotspotUseData hotspotUse;
    float conversationTime = 0; ///< left for the choice, in a timed conversation

    // What covers the picture
    int fadeType = 0; ///< a `FadeType`
    float fadeDuration = 0;
    float fadeTimer = 0; ///< what is left of it
    float fadeAlpha = 0;

    std::vector<std::string> sceneNames; ///< of all scenes, by number
    bool isAtSceneStart = false;         ///< its scripts are still to come
    std::string slotLabel;               ///< what the player sees it called; empty for the usual name
};

} // namespace Vel
