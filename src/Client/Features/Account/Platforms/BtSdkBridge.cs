namespace Crownmere;

/// <summary>The service in its plain form.</summary>
public sealed class BtSdkBridge : AggregatorBridge
{
    public override string GetLoginPlatformName() => "bt";

    protected override void LogOut()
    {
        if (isLogin)
            Call("logout", "");
    }

    /// <summary>Its checkout sells one thing.</summary>
    protected override string NameOf(JsonTree order) => "钻石包";
}
