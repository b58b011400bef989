#pragma once
#include "engine/math/Vector3.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class GVar;

/// What scripts and code use to reach the variables of the game. With `synchronise`, reading first takes the value of
/// what the variable is linked to, and writing passes the new one on.
class GlobalVariables
{
public:
    /// Empty before a game has started.
    static const std::vector<std::shared_ptr<GVar>>& GetAllVars();
    /// None when there is no such variable.
    static GVar* GetVariable(int id, bool synchronise = false);
    static GVar* GetVariable(const std::string& label, bool synchronise = false);

    // A default, after a warning, when there is no such variable

    static int GetIntegerValue(int id, bool synchronise = true);
    static bool GetBooleanValue(int id, bool synchronise = true);
    static std::string GetStringValue(int id, bool synchronise = true, int languageNumber = 0);
    static float GetFloatValue(int id, bool synchronise = true);
    static engine::Vector3 GetVector3Value(int id, bool synchronise = true);
    static std::string GetPopupValue(int id, bool synchronise = true, int languageNumber = 0);

    static void SetIntegerValue(int id, int value, bool synchronise = true);
    static void SetBooleanValue(int id, bool value, bool synchronise = true);
    static void SetStringValue(int id, const std::string& value, bool synchronise = true);
    static void SetFloatValue(int id, float value, bool synchronise = true);
    static void SetVector3Value(int id, const engine::Vector3& value, bool synchronise = true);
    static void SetPopupValue(int id, int value, bool synchronise = true);

    // Of all variables

    static void UploadAll();
    static void DownloadAll();
};

} // namespace Vel
