#pragma once
#include <string>

namespace Vel
{

/// Something with texts that the player sees.
class ITranslatable
{
public:
    virtual ~ITranslatable() = default;

    virtual std::string GetTranslatableString(int index) const = 0;
    /// The line ID under which the translations of that text are found; -1 when it has none.
    virtual int GetTranslationID(int index) const = 0;
};

} // namespace Vel
