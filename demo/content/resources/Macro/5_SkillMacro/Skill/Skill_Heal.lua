Include "Moves"

function On.SkillStart(chosen)
    local fighter = chosen and chosen:Character()
    local friendly = fighter and not fighter.IsDead and fighter.GroupID == Me:Character().GroupID
    Bless(friendly and chosen or MostHurtAlly(), "fx_heal", "skill_heal", function(ally) Heal(ally, Points("Power")) end)
    self:EndBolt()
end
