namespace Crownmere.Server;

/// <summary>How lords look: whose face they wear.</summary>
[Answers("LordAction")]
public sealed class LookActions(GameServer server) : ActionGroup(server)
{
    const string View = "avatarView";
    const int Face = 1;

    public override void Prepare(Player player) =>
        player.Default(View, JsonTree.Create("avatar_box_list", new JsonTree(), "avatar_box_time_list", new JsonTree()));

    /// <summary>The faces and frames that the lord has.</summary>
    public JsonTree? avatarView(Player player, JsonTree request) => player.State.GetSubJsonTree(View);

    /// <summary>Takes the face of a hero who is at home.</summary>
    public JsonTree? changeAvatar(Player player, JsonTree request)
    {
        var id = request.Id("avatar_id");
        var hero = player.State.GetSubJsonTree($"{HeroActions.Roster}.{id}");
        if (request.Number("type") != Face || hero is null || hero.GetInt("march") == 1)
            throw new Refusal(Refusal.BadRequest);
        player.State.SetString("lord.head", id);
        player.State.SetString("lord.lordShow", JsonTree.Create("head_skin_id", hero.GetInt("skin_id")).ToString());
        return JsonTree.Create("avatar_id", id);
    }
}
