-- After either side's turn: every third round, a boss returns a part of the blows that come next.
Include "Fighter"

local turns = 0

function On.Play_TeamTurnEndCheck()
    turns = turns + 1
    if turns % 6 == 4 and Me:Character():IsSkillEnable() then
        WindUp("RSkill_Start")
        Effect(Me, "fx_guard", "root")
        self:PlaySound("skill_guard")
        self:Condition_Posture(Me, "", "reflect", 1500, 2, "")
        FollowThrough()
        Me:Character():ChangeState("Stand")
    end
    self:EndTeamTurn()
end
