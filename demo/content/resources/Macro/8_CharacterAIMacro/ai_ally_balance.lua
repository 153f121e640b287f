-- Looks after the hurt, then attacks.
Include "Tactics"

function On.Play_FillCardSlots()
    return Mend(5500) or Unleash("HPLower") or Forestall() or Protect(4000) or Attack("HPLower") or MakeDo()
end
