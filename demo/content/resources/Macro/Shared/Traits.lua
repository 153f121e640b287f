-- For passive and leader skills. What they give is a switch, which outlasts waves and cannot be cleared.
Include "Fighter"

local Always = -1

function Raise(targets, name, stat, rate)
    self:Condition_Stat(targets, name, true, stat, rate, Always, "")
end

function Guard(targets, name, rate)
    self:Condition_Additive(targets, name, true, "damage_down", rate, Always, "")
end

function Ward(targets, name, debuff)
    self:Condition_Immun(targets, name, true, "immun_condition_specific", debuff, Always, "none")
end

-- Calls `give` once, when the fighter first meets an enemy.
function FromTheStart(give)
    local given = false
    function On.Play_PhaseStart()
        if not given then give() end
        given = true
    end
    On.Play_TeamTurnStart = On.Play_PhaseStart
end
