namespace Crownmere.Server;

/// <summary>A lord's own picture, kept as it came.</summary>
public sealed class Photo : Record;

/// <summary>Lords' own pictures, which they show in place of a hero's face.</summary>
[Answers("LordAction")]
public sealed class PhotoActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The longest text of a picture that is taken, in Base64: about half a megabyte.</summary>
    public const int Longest = 700_000;

    const string Version = "lord.p_head", LastVersion = "photo_version", NoPicture = "photo_unreadable";
    const int WidestSide = 1024;

    readonly Records<Photo> m_photos = new(server, "photo");

    public override void Prepare(Player player)
    {
        player.Default(Version, 0);
        player.State.SetInt("pic_unlock", 1);
    }

    public JsonTree? canUploadAvatar(Player player, JsonTree request) =>
        player.State.GetInt("user_info.vip_lv") >= Rules.GetInt("frame_vip")
            ? null
            : throw new Refusal(Refusal.BadRequest);

    /// <summary>Takes a JPEG of a sensible size, and nothing else.</summary>
    public JsonTree? uploadAvatar(Player player, JsonTree request)
    {
        canUploadAvatar(player, request);
        var text = request.Text("avatar", Longest);
        var bytes = new byte[text.Length];
        if (!Convert.TryFromBase64String(text, bytes, out var length) || !IsPicture(bytes.AsSpan(0, length)))
            throw new Refusal(NoPicture);
        var photo = m_photos.Find(player.Id) is null ? m_photos.Create(player.Id) : m_photos.Take(player.Id);
        photo.State.SetString("jpeg", text);
        player.Notes.AddInt(LastVersion, 1);
        player.State.SetInt(Version, player.Notes.GetInt(LastVersion));
        return JsonTree.Create("p_head", player.State.GetInt(Version));
    }

    public JsonTree? cancelAvatar(Player player, JsonTree request)
    {
        if (m_photos.Find(player.Id) is { } photo)
            m_photos.Remove(photo);
        player.State.SetInt(Version, 0);
        return JsonTree.Create("p_head", 0);
    }

    /// <summary>The picture that a lord shows now; none for one without.</summary>
    internal byte[]? Read(string key) =>
        Server.Players.All.FirstOrDefault(player => player.Key == key) is { } player && player.State.GetInt(Version) > 0
            && m_photos.Find(player.Id) is { } photo ? Convert.FromBase64String(photo.State.GetString("jpeg")) : null;

    /// <summary>Looks for the frame header of a JPEG, which tells its size.</summary>
    static bool IsPicture(ReadOnlySpan<byte> bytes)
    {
        if (!bytes.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8, 0xFF]))
            return false;
        for (var at = 2; at + 9 < bytes.Length && bytes[at] == 0xFF; at += 2 + (bytes[at + 2] << 8 | bytes[at + 3]))
            if (bytes[at + 1] is >= 0xC0 and <= 0xC2)
                return (bytes[at + 5] << 8 | bytes[at + 6]) is > 0 and <= WidestSide
                    && (bytes[at + 7] << 8 | bytes[at + 8]) is > 0 and <= WidestSide;
        return false;
    }
}
