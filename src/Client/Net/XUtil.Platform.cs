namespace Crownmere;

public static partial class XUtil
{
    /// <summary>What servers call this kind of client. They know the desktop by the name of the phones.</summary>
    public static string GetRefPlatform() => "U3D_APP_ANDROID";
}
