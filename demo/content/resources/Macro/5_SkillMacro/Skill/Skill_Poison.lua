Include "Moves"

function On.SkillStart(target)
    Shoot(Aim(target), {name = "pj_poison", kind = Magic, sound = "skill_poison", arc = 320}, function(victim)
        self:Condition_Dot(victim, "", true, "poison_dot", Points("Value"), Turns(), "")
    end)
    self:EndBolt()
end
