namespace Crownmere;

/// <summary>The magic door, behind which heroes begin anew.</summary>
public sealed class HeroResetItem : SceneItem
{
    const string Door = "MAGIC_GATE";

    protected override string Picture => "B36";

    protected override void OnTap()
    {
        if (Features.CheckFeatureIsUnlock(Door))
            Doors.Open("UIMagicDoor");
        else
            Features.ShowUnlockTip(Door, false);
    }
}
