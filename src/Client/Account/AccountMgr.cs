namespace Crownmere;

/// <summary>Serves the account screens: checks accounts without entering the game, and knows the device.</summary>
public sealed partial class AccountMgr : XSmartBehaviour
{
    public enum enLoginActionType
    {
        Login,

        /// <summary>The account is only looked up, to bind it or to change over to it.</summary>
        Verify,
    }

    public static AccountMgr instance { get; private set; } = null!;

    public enLoginActionType loginActionType { get; set; }

    protected override void Awake() => instance = this;

    public string GetDeviceUniqueIdentifier() => Device.Id;
}
