Include "Moves"

function On.SkillStart(target)
    Bless(Patient(target), "fx_heal", "skill_heal", function(ally) Heal(ally, Points("Power")) end)
    self:EndBolt()
end
