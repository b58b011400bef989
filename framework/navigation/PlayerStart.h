#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "kernel/ChooseSceneBy.h"
#include "navigation/Marker.h"
#include <string>
#include <vector>

namespace Vel
{

class _Camera;

/// Which players a start is for, while the game can switch between them.
enum class PlayerStartActiveOption
{
    NoLimit,
    ActivePlayerOnly,
    InactivePlayersOnly
};
ENUM_NAMES(PlayerStartActiveOption, NoLimit, ActivePlayerOnly, InactivePlayersOnly)

/// Where the player stands when a scene starts. A scene may have one for each scene that leads into it.
class PlayerStart : public Marker
{
    REFLECT(PlayerStart, Marker, chooseSceneBy, previousScene, previousSceneName, fadeInOnStart, fadeSpeed,
            cameraOnStart, playerIDs, limitByPlayer, limitByActive)

public:
    ChooseSceneBy chooseSceneBy = ChooseSceneBy::Number;
    int previousScene = 0; ///< by its build index
    std::string previousSceneName;
    bool fadeInOnStart = false;
    float fadeSpeed = 0.5f;             ///< seconds
    engine::Ref<_Camera> cameraOnStart; ///< the view that the scene starts with
    std::vector<int> playerIDs;         ///< whom it is for, when it is limited
    bool limitByPlayer = false;
    PlayerStartActiveOption limitByActive = PlayerStartActiveOption::NoLimit;

    /// Whether it is meant for a player who comes from the scene where this one was.
    bool MatchesPreviousScene(int playerID, bool canAcceptEmpty) const;
    void PlacePlayerAt();
    void SetCameraOnStart();

private:
    bool IsForPlayer(int playerID) const;
    static int GetPlayerPreviousSceneIndex(int playerID);
    static std::string GetPlayerPreviousSceneName(int playerID);
};

} // namespace Vel
