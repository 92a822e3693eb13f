namespace Crownmere;

/// <summary>Starts a level of the campaign.</summary>
public sealed class MainlineBattleMgr : XSmartBehaviour
{
    public static MainlineBattleMgr instance { get; private set; } = null!;

    /// <summary>"level_id", "level" and "pk_type" of the last level.</summary>
    public JsonTree levelInfo { get; set; } = [];

    protected override void Awake() => instance = this;

    public void StartBattle(JsonTree ps) => throw new NotImplementedException();

    public void RequestLeaveLevel(XEvent ev) => throw new NotImplementedException();
}
