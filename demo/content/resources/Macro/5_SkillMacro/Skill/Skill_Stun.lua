Include "Moves"

function On.SkillStart(target)
    Strike(Aim(target), function(victim)
        Effect(victim, "fx_quake", "root")
        self:Condition_Contorl(victim, "", "stun", Turns(), "")
    end)
    self:EndBolt()
end
