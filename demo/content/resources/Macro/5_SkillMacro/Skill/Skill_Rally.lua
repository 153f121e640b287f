Include "Moves"

function On.SkillStart()
    Bless(Allies(), "fx_notes", "skill_song", function(allies)
        self:Condition_Stat(allies, "", false, "attack_up", Strength(), Turns(), "")
    end)
    self:EndBolt()
end
