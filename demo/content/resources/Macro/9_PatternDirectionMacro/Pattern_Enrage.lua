-- After a card has been played: once, at half its health, a boss goes berserk.
Include "Fighter"

local enraged = false

function On.Play_TurnEndCheck()
    if not enraged and Stat(Me, "HPRate") <= 5000 and Me:Character():IsSkillEnable() then
        enraged = true
        Spotlight()
        Roar()
        self:Condition_Mix(Me, "", "berserk", {hit_damage_up = 2000, damage_up = 2000}, 99, "", "", "", "")
        Pause(0.5)
        FollowThrough()
        LightsUp()
    end
    self:EndTurn()
end
