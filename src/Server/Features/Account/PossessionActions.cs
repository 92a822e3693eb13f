using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>What the player has: all of it at log-in, and the city once more when it has moved.</summary>
[Answers("ZovozirAction")]
public sealed class PossessionActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? run(Player player, JsonTree request) => player.Half(ofPossessions: true);

    /// <summary>The city without those parts that the client already has, as the digests in its request say.</summary>
    public JsonTree? getMainCity(Player player, JsonTree request)
    {
        var info = JsonTree.Create("actAuthority", player.State["actAuthority"]);
        Add("md5_city", "city_info", "maincity");
        Add("md5_soldier", "soldier_list", "soldier_list");
        return info;

        void Add(string digest, string name, string part)
        {
            var mark = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(player.State.GetJson(part))));
            info[digest] = mark;
            if (mark != request.GetString(digest))
                info[name] = player.State[part];
        }
    }
}
