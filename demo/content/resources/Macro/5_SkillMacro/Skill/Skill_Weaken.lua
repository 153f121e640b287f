Include "Moves"

function On.SkillStart(target)
    Shoot(Aim(target), {name = "pj_hex", kind = Physical, sound = "skill_debuff"}, function(victim)
        Effect(victim, "fx_debuff", "root")
        self:Condition_Stat(victim, "", false, "attack_down", Strength(), Turns(), "")
    end)
    self:EndBolt()
end
