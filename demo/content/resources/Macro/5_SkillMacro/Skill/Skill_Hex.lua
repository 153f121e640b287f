Include "Moves"

function On.SkillStart(target)
    Shoot(Aim(target), {name = "pj_hex", kind = Magic, sound = "skill_dark"}, function(victim)
        self:Condition_Contorl(victim, "", "hax", Turns(), "")
    end)
    self:EndBolt()
end
