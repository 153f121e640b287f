-- A skill's numbers, from its rows in Skill_values.

-- "Power", "Value" or "Turns" for a card's rank and a skill's level. A skill with one rank has the same for all.
function ValueAt(name, level, rank)
    local base = Variables[name .. rank] or _ENV[name .. 1]
    return base + (Variables[name .. "PerLevel"] or 0) * (level - 1)
end

-- So many ten-thousandths of an amount, rounded up.
function Share(amount, rate)
    return (amount * rate + 9999) // 10000
end

-- What a marker of a description stands for: @1@ and @2@ are percentages, @3@ is a number of turns.
function Describe(marker, level, rank)
    local value = ValueAt(({"Power", "Value", "Turns"})[marker], level, rank)
    return string.format("%g", marker == 3 and value or value / 100)
end
