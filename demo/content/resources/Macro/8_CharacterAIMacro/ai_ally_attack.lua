-- Strikes the weakest enemy, and heals only in dire need.
Include "Tactics"

function On.Play_FillCardSlots()
    return Mend(3000) or Unleash("HPLower") or Attack("HPLower") or MakeDo()
end
