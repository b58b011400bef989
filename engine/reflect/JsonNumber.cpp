/*
 * Writes a JSON number as the field's kind demands: fractions directly, everything else through
 * StoreInteger, which checks the width.
 */
#include "engine/reflect/JsonNumber.h"
#include "engine/reflect/Integer.h"
#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>

namespace engine
{

bool StoreJsonNumber(void* value, const FieldType& type, const nlohmann::json& number)
{
    if (type.kind == Kind::Float || type.kind == Kind::Double)
    {
        if (!number.is_number()) return false;

        const double fraction = number.get<double>();
        // The range is checked before narrowing: 1e39 is refused for a float, yet stored in a
        // double.
        if (type.kind == Kind::Double) *static_cast<double*>(value) = fraction;
        else if (std::abs(fraction) > std::numeric_limits<float>::max()) return false;
        else *static_cast<float*>(value) = static_cast<float>(fraction);
        return true;
    }
    constexpr std::uint64_t largest = std::numeric_limits<std::int64_t>::max();
    // From 2^63 on, get<std::int64_t>() would turn the number negative, and that could pass for a
    // fitting one. A 3.0 counts as a fraction, so integer fields refuse it.
    const bool isTooLarge = number.is_number_unsigned() && number.get<std::uint64_t>() > largest;
    return number.is_number_integer() && !isTooLarge && StoreInteger(value, type, number.get<std::int64_t>());
}

} // namespace engine
