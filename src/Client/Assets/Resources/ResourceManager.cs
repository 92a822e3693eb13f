namespace Crownmere;

/// <summary>
/// Brings the game its assets, from archives or from what came with the program, and knows the servers to fetch them from.
/// </summary>
public sealed partial class ResourceManager : XSmartBehaviour
{
    static ResourceManager? _inst;

    public static ResourceManager instance => _inst.Alive()!;

    protected override void Awake()
    {
        _inst = this;
        // What an earlier root was loading will never end.
        m_waitingList.Clear();
        m_waitingAssetMap.Clear();
    }

    public override void OnStart() => StartSmartUpdate();

    public override void SmartUpdate() => StepWaitingRequests();
}
