namespace Crownmere;

/// <remarks>Players' keys: the plain one, and the form that is shown.</remarks>
public sealed partial class MainActorController
{
    public static string UidkEncryption(string uidk) => PlayerKey.Mask(uidk);

    public static string UidkDecryption(string uidk_ec) => PlayerKey.Unmask(uidk_ec);

    public static bool IsUidkEncryption(string uidk_ec) => PlayerKey.IsMasked(uidk_ec);
}
