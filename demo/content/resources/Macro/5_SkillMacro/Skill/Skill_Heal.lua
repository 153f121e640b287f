Include "Moves"

function On.SkillStart()
    Bless(MostHurtAlly(), "fx_heal", "skill_heal", function(ally) Heal(ally, Points("Power")) end)
    self:EndBolt()
end
