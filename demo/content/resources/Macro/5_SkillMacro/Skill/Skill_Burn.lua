Include "Moves"

function On.SkillStart(target)
    Shoot(Aim(target), {name = "pj_fireball", kind = Magic, sound = "skill_fire"}, function(victim)
        Effect(victim, "fx_flame", "root")
        self:Condition_Dot(victim, "", false, "burn_dot", Points("Value"), Turns(), "")
    end)
    self:EndBolt()
end
