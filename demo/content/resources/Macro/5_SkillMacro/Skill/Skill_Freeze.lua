Include "Moves"

function On.SkillStart(target)
    Shoot(Aim(target), {name = "pj_frost", kind = Magic, sound = "skill_frost"}, function(victim)
        Effect(victim, "fx_ice", "root")
        self:Condition_Contorl(victim, "", "freezing", Turns(), "")
    end)
    self:EndBolt()
end
