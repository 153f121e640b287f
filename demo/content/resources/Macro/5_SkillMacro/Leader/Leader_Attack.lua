Include "Traits"

function On.LeaderSkillStart()
    Raise(Allies(), "leader_attack", "attack_up", 800)
end
