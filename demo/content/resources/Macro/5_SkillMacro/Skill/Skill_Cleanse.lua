Include "Moves"

function On.SkillStart()
    Bless(Allies(), "fx_cleanse", "skill_heal", function(allies)
        self:Condition_Clear(allies, "", "clear_debuff", "none", "none")
        Heal(allies, Points("Power"))
    end)
    self:EndBolt()
end
