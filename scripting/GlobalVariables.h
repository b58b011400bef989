#pragma once

namespace Vel
{

class GVar;

/// What scripts and code use to reach the variables of the game.
class GlobalVariables
{
public:
    /// With `synchronise` it first takes the value of what it is linked to.
    static GVar* GetVariable(int id, bool synchronise = false);
    static void BackupAll();
};

} // namespace Vel
