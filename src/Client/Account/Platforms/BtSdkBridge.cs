namespace Crownmere;

/// <summary>The service in its plain form.</summary>
public sealed class BtSdkBridge : AggregatorBridge
{
    public override string GetLoginPlatformName() => "bt";
}
