/*
 * Writes a text to the log at a chosen level. AssignValues makes convertedText from commentText
 * and the parameters it is given, and Run logs that copy, so AssignValues has to come first.
 */
#include "actions/actionlist/ActionComment.h"
#include "engine/reflect/Register.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::ActionComment)

namespace Vel
{

std::shared_ptr<ActionComment> ActionComment::CreateNew(const std::string& text, bool displayAsWarning)
{
    const auto step = Action::CreateNew<ActionComment>();
    step->commentText = text;
    step->velLogType = displayAsWarning ? VelLogType::AsWarning : VelLogType::AsInfo;
    return step;
}

void ActionComment::AssignValues(const ActionParameters& parameters)
{
    // commentText keeps its tokens, so each call converts them afresh.
    convertedText = AdvGame::ConvertTokens(commentText, 0, nullptr, parameters);
}

float ActionComment::Run()
{
    // An empty text logs nothing, whatever the level.
    if (convertedText.empty()) return 0;

    switch (velLogType)
    {
    case VelLogType::No: break;
    case VelLogType::AsInfo: Log(convertedText, this); break;
    case VelLogType::AsWarning: LogWarning(convertedText, this); break;
    case VelLogType::AsError: LogError(convertedText, this); break;
    }
    return 0;
}

} // namespace Vel
