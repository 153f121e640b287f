Include "Traits"

function On.LeaderSkillStart()
    Raise(Allies(), "leader_critical", "critical_up", 10000)
end
