namespace Crownmere.Server;

/// <summary>Places that lords mark on the map: for themselves, or with a flag for their alliance or their whole kingdom.</summary>
[Answers("WorldwarAction")]
public sealed class Bookmarks(GameServer server) : ActionGroup(server)
{
    const string Marks = "bookmark", Flags = "flags", Title = "lord.titleId";

    const int OfAlliance = (int)enBookmark.Union, OfKingdom = (int)enBookmark.Kingdom;

    /// <summary>Far more than anybody finds again.</summary>
    const int Most = 100;

    static readonly (int X, int Y)[] s_beside = [(2, 2), (-2, 2), (2, -2), (-2, -2)];

    public override void Prepare(Player player) => Renew(player);

    /// <summary>Old friends and foes, and where his alliance meets.</summary>
    public override void MakeVeteran(Player player)
    {
        var neighbours = Neighbours.Around(player).Take(5).ToList();
        player.Notes.SetSubJsonTreeList(Marks, [.. neighbours.Select((lord, i) =>
            Mark(Castles.Place(lord), lord.Name, 1 + i % (int)enBookmark.Enemy, 0))]);
        if (Alliances.Of(player) is { } alliance)
        {
            var (k, x, y) = Castles.Place(player);
            // So near to a city no other one settles.
            var (right, down) = s_beside.FirstOrDefault(step => Castles.IsFree(k, x + step.X, y + step.Y), s_beside[0]);
            Alliances.Take(alliance.Id).Notes.SetSubJsonTreeList(Flags,
                [Mark((k, x + right, y + down), Group<Languages>().Say(Group<Languages>().Of(player), "mark_meeting"), OfAlliance, 1)]);
        }
        Renew(player);
    }

    public JsonTree? bookmarkView(Player player, JsonTree request)
    {
        Renew(player);
        return JsonTree.Create(Marks, player.State[Marks]);
    }

    /// <summary>Marks a place. It has one mark of a lord's own at most, and each picture of a flag is there once.</summary>
    public JsonTree? updateBookmark(Player player, JsonTree request)
    {
        var (type, image) = (request.Number("type", 1, OfKingdom), request.Number("img", 0, BookmarkRules.Images));
        var limit = Server.Tables["text_length"].GetInt(type < OfAlliance ? "bookmark.length" : "group_bookmark.length");
        var mark = Mark(Kingdoms.PlaceIn(request), request.Text("name", limit), type, image);
        Change(player, type, marks =>
        {
            var place = marks.FindIndex(old => old.GetString("field") == mark.GetString("field"));
            marks.RemoveAll(old => old.GetString("field") == mark.GetString("field") || type >= OfAlliance && old.GetInt("img") == image);
            if (marks.Count >= Most)
                throw new Refusal("bookmark_full");
            marks.Insert(place >= 0 && place < marks.Count ? place : marks.Count, mark);
        });
        return JsonTree.Create("info", mark);
    }

    /// <summary>Marks a place in kingdoms with the old map.</summary>
    public JsonTree? addBookmark(Player player, JsonTree request) => updateBookmark(player, request);

    public JsonTree? delBookmark(Player player, JsonTree request)
    {
        var field = request.Id("field");
        var type = request.ContainsKey("type") ? request.Number("type", 1, OfKingdom) : 1;
        Change(player, type, marks => marks.RemoveAll(mark => mark.GetString("field") == field));
        return JsonTree.Create("field", field);
    }

    static JsonTree Mark((int K, int X, int Y) place, string name, int type, int image) => JsonTree.Create(
        "k", place.K, "x", place.X, "y", place.Y, "name", name, "type", type, "img", $"{image}", "field", $"{place.K}_{place.X}_{place.Y}");

    /// <summary>Changes the list to which a kind of mark belongs, and tells all who see it.</summary>
    void Change(Player player, int type, Action<List<JsonTree>> change)
    {
        Record owner = player;
        if (type == OfAlliance)
        {
            owner = Alliances.TakeOf(player);
            if (((Alliance)owner).PostOf(player.Id) < Alliance.Deputy)
                throw new Refusal("msg_limite_chef");
        }
        else if (type == OfKingdom)
        {
            if (player.State.GetInt(Title) is < 1 or > BookmarkRules.LowestTitle)
                throw new Refusal("guild_jurisdiction");
            owner = Kingdoms.Take(MoveActions.HomeOf(player));
        }
        var key = type < OfAlliance ? Marks : Flags;
        var marks = owner.Notes.GetSubJsonTreeList(key).ToList();
        change(marks);
        owner.Notes.SetSubJsonTreeList(key, marks);
        Renew(player);
        if (type < OfAlliance)
            return;
        foreach (var other in Server.Players.All.Where(other => !Neighbours.Has(other.Id) && Sees(other, owner)).ToList())
            Show(Server.Players.Take(other));
    }

    /// <summary>Shows a lord which flags he sees by now.</summary>
    internal void Show(Player reader)
    {
        Renew(reader);
        reader.Push(ZemMsgNo.ACK_GROUP_BOOKMARK, JsonTree.Create("bookmarkList", FlagsFor(reader)));
    }

    static bool Sees(Player player, Record owner) =>
        owner is Alliance alliance ? alliance.Has(player.Id) : $"{MoveActions.HomeOf(player)}" == owner.Id;

    List<JsonTree> FlagsFor(Player player)
    {
        var kingdom = MoveActions.HomeOf(player);
        return
        [
            .. Alliances.Of(player)?.Notes.GetSubJsonTreeList(Flags) ?? [],
            .. Server.Tables["kingdom"].ContainsKey($"{kingdom}") ? Kingdoms.Of(kingdom).Notes.GetSubJsonTreeList(Flags) : [],
        ];
    }

    /// <summary>Puts together anew what the player's client knows of: his own marks, and the flags that he sees.</summary>
    void Renew(Player player)
    {
        if (!Neighbours.Has(player.Id))
            player.State.SetSubJsonTreeList(Marks, [.. player.Notes.GetSubJsonTreeList(Marks), .. FlagsFor(player)]);
    }
}
