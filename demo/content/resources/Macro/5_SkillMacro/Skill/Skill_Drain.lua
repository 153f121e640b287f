Include "Moves"

function On.SkillStart(target)
    self:Condition_Attack(Me, "", "atk_suck_blood", Strength(), "none")
    Strike(Aim(target), function() Effect(Me, "fx_drain") end)
    self:EndBolt()
end
