Include "Moves"

function On.SkillStart(target)
    Shoot(Aim(target), {name = "pj_arrow", kind = Physical})
    self:EndBolt()
end
