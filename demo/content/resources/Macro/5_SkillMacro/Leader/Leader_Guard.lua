Include "Traits"

function On.LeaderSkillStart()
    Guard(Allies(), "leader_guard", 800)
end
