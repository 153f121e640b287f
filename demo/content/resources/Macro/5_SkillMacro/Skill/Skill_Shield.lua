Include "Moves"

function On.SkillStart()
    Bless(Allies(), "fx_guard", "skill_guard", function(allies)
        self:Condition_Shield(allies, "", "shield_damage", Points("Power"), Turns(), "")
    end)
    self:EndBolt()
end
