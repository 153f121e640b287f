Include "Moves"

function On.SkillStart(target)
    Shoot(Aim(target), {name = Rank() == 3 and "pj_beam" or "pj_bolt", kind = Magic})
    self:EndBolt()
end
