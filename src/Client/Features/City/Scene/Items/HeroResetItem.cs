namespace Crownmere;

/// <summary>The magic door, behind which heroes begin anew.</summary>
public sealed class HeroResetItem : SceneItem
{
    protected override string Picture => "B36";

    protected override string Feature => "MAGIC_GATE";

    protected override void Enter() => UIMagicDoor.Show();
}
