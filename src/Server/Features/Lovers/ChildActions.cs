/*
 * Keeps a lord's children as records by id, and leads them from cradle to knighthood. A child is
 * growing while its TitleStatus is 0: Train and TrainAll raise its level and move it through the
 * stages of the table "child", until Seal makes it a knight. Helpers then picks the knights and
 * partners who give the lord bonuses and power. Training and tonics both go through Change, which
 * settles the turns that have come back since TrainCD before it adds or takes any. Replies about
 * changed children are built by Tell.
 */
namespace Crownmere.Server;

/// <summary>The lord's children: how they are born, get their names, train, and become knights.</summary>
[Answers("OffspringAction")]
public sealed class ChildActions(GameServer server) : ActionGroup(server)
{
    internal const string List = LoverActions.Info + ".OffspringList";

    internal const string Beds = LoverActions.Info + ".BedCount", NewName = "CHILD_CN1";

    const int LongestName = 12;

    internal ChildSkills Skills => new(Server.Tables["child_skill_effect"]);

    int SpouseLimit => Rules.GetInt("spouse_limit");

    /// <summary>Knights serve their lord, and so do those whom they have married.</summary>
    public override void AddBuffs(Player player, JsonTree buffs)
    {
        // A bonus is named by the skill's target and the first key of its effect; further keys are
        // not read. A skill without an effect adds nothing.
        foreach (var one in Helpers(player))
            if (Skills.Of(one) is { } skill && skill.GetSubJsonTree("effect") is { Count: > 0 } effect)
                buffs.AddFloat($"{skill.GetInt("target_f")}_{effect.GetKeys()[0]}", Skills.ValueOf(one));
    }

    public override long Power(Player player) => Helpers(player).Sum(Skills.PowerOf);

    public JsonTree? checkName(Player player, JsonTree request) => JsonTree.Create("code", Judge(request.Text("name")));

    /// <summary>Gives a child its name. Another one later takes a card.</summary>
    public JsonTree? Naming(Player player, JsonTree request)
    {
        var child = Child(player, request.Id("OffspringId"));
        var name = request.Text("OffspringName").Trim();
        if (Judge(name) != NameRules.Free)
            throw new Refusal("child_bad_name");
        // The same name again returns here, before a card is taken.
        if (child.GetString("OffspringName") == name)
            return Tell(new(), child);
        // Has to be read before the name is written: it decides whether a card is due, and whether
        // the deed is reported.
        var isFirst = child.GetString("OffspringName") == "";
        if (!isFirst)
            Prices.TakeOrBuy(player, NewName, 1);
        child["OffspringName"] = name;
        if (isFirst)
            Report(player, Deed.ChildName);
        return Tell(new(), child);
    }

    public JsonTree? addBedNum(Player player, JsonTree request)
    {
        // The new number of beds names its own price: a lord with 1 bed pays "posistion_2". The
        // table's count of entries is the limit, checked before he pays.
        var beds = player.State.GetInt(Beds) + 1;
        if (beds > Server.Tables["child_posistion"].Count)
            throw new Refusal("child_SpaceLimit");
        player.PayDiamonds(Server.Tables["child_posistion"].GetInt64($"posistion_{beds}"));
        player.State.SetInt(Beds, beds);
        return JsonTree.Create("BedCount", beds);
    }

    public JsonTree? Train(Player player, JsonTree request)
    {
        var child = Child(player, request.Id("OffspringId"));
        return CanTrain(child) ? Tell(new(), Teach(child)) : throw new Refusal("child_tired");
    }

    /// <summary>Lets all of a kind train once who can.</summary>
    public JsonTree? TrainAll(Player player, JsonTree request)
    {
        var kind = request.Number("type", ChildKind.Growing, ChildKind.Married);
        // The list is finished before Teach runs, so a child with several turns left still trains
        // once per request.
        var children = All(player).Where(child => KindOf(child) == kind && CanTrain(child)).ToList();
        return children.Count > 0 ? Tell(new(), [.. children.Select(Teach)]) : throw new Refusal("child_tired");
    }

    public JsonTree? RecoverNum(Player player, JsonTree request)
    {
        var child = Child(player, request.Id("OffspringId"));
        var count = request.Number("item_num", 1);
        Prices.TakeOrBuy(player, ItemIds.TrainingTonic, count);
        return Tell(new(), Refresh(child, count));
    }

    /// <summary>Gives each of some children a tonic.</summary>
    public JsonTree? RecoverAll(Player player, JsonTree request)
    {
        // All ids are looked up before tonics are taken, so one that isn't the lord's refuses the
        // whole request at no cost.
        var children = request.Ids("children").ConvertAll(id => Child(player, id));
        if (children.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        Prices.TakeOrBuy(player, ItemIds.TrainingTonic, children.Count);
        return Tell(new(), [.. children.Select(child => Refresh(child, 1))]);
    }

    /// <summary>Makes a grown child a knight, or a knight who has learned all of his rank a higher one.</summary>
    public JsonTree? Seal(Player player, JsonTree request)
    {
        var child = Child(player, request.Id("OffspringId"));
        var stage = Stage(child);
        // The child must stand at the level limit of a grown stage that has a next one, and must
        // have a name. Seals are taken after these checks, as many as the present stage asks; with
        // 0 the step is free.
        if (child.GetInt("Level") < stage.GetInt("lv_limit") || !stage.GetBool("grown") || stage.GetString("next") == ""
            || child.GetString("OffspringName") == "")
            throw new Refusal("child_not_grown");
        if (stage.GetInt("need_seal") is > 0 and var seals)
            Prices.TakeOrBuy(player, ItemIds.KnightsSeal, seals);
        (child["OffspringType"], child["TitleStatus"], child["Exp"]) = (stage["next"], 1, 0);
        return Tell(new(), child);
    }

    internal static IEnumerable<JsonTree> All(Player player) => player.State.GetSubJsonTreeList(List);

    /// <summary>A child of the player's; refuses one that isn't his.</summary>
    internal static JsonTree Child(Player player, string id) =>
        player.State.GetSubJsonTree($"{List}.{id}") ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>Adds to a reply what has become of some children.</summary>
    internal static JsonTree Tell(JsonTree reply, params ReadOnlySpan<JsonTree> children)
    {
        // Keyed by id, so a child that is passed twice appears once.
        var changed = new JsonTree();
        foreach (var child in children)
            changed[child.GetString("OffspringId")] = child;
        reply["OffspringList"] = changed;
        return reply;
    }

    internal JsonTree Stage(JsonTree child) => Server.Tables.Row("child", child.GetString("OffspringType"));

    /// <summary>
    /// TitleStatus is asked first, so Status matters for knights alone: below 2 they are single,
    /// from 2 on married.
    /// </summary>
    internal static int KindOf(JsonTree child) =>
        child.GetInt("TitleStatus") == 0 ? ChildKind.Growing : child.GetInt("Status") < 2 ? ChildKind.Single : ChildKind.Married;

    /// <summary>Knights, and the partners of some of them. The strength of the lords whom the server plays stands in their table.</summary>
    IEnumerable<JsonTree> Helpers(Player player)
    {
        if (!player.HasAccount)
            return [];
        // Made into a list because DoesPartnerCount is given all the knights for each one it
        // judges, together with the limit on spouses.
        var knights = All(player).Where(static child => child.GetInt("TitleStatus") == 1).ToList();
        return knights.Concat(knights.Where(child => Skills.DoesPartnerCount(knights, child, SpouseLimit))
            .Select(ChildSkills.PartnerOf).OfType<JsonTree>());
    }

    /// <summary>
    /// TrainNum alone may be out of date, since turns come back with time. What a child has now is
    /// worked out from it, TrainCD and the present time.
    /// </summary>
    int Left(JsonTree child) =>
        Recovery.Count(child.GetInt("TrainNum"), child.GetInt64("TrainCD"), Now, Energy("power_restore"), Energy("time"));

    int Energy(string column) => Server.Tables["lord_power"].GetInt("train." + column);

    /// <summary>
    /// A nameless child doesn't train. One at its stage's level limit doesn't either, so a grown
    /// child there has to wait for Seal.
    /// </summary>
    bool CanTrain(JsonTree child) =>
        child.GetString("OffspringName") != "" && Left(child) > 0 && child.GetInt("Level") < Stage(child).GetInt("lv_limit");

    /// <summary>Changes how often a child may train.</summary>
    JsonTree Change(JsonTree child, int difference)
    {
        // Read before the two fields below are overwritten, as it is worked out from both. The
        // time in TrainCD is then moved to match the count that is stored.
        var left = Left(child);
        child["TrainCD"] = Recovery.StartAfter(left, child.GetInt64("TrainCD"), Now, Energy("power_restore"), Energy("time"));
        child["TrainNum"] = left + difference;
        return child;
    }

    /// <summary>
    /// With a "train_time" of 5, two tonics would add 10 turns.
    /// </summary>
    JsonTree Refresh(JsonTree child, int tonics) =>
        Change(child, tonics * Server.Tables["item"].GetInt(ItemIds.TrainingTonic + ".effect.train_time"));

    /// <summary>One training. Who has learned all of his age is a little older then.</summary>
    JsonTree Teach(JsonTree child)
    {
        var stage = Stage(child);
        var (level, exp) = (child.GetInt("Level"), child.GetInt("Exp") + stage.GetInt("train_add"));
        // What is left over counts towards the next level: if "train_up" were 100 and "train_add"
        // 60, a child with 70 would come to 130, rise one level and keep 30. The loop also ends at
        // the level limit, where the rest is dropped.
        for (; exp >= stage.GetInt("train_up") && level < stage.GetInt("lv_limit"); level++)
            exp -= stage.GetInt("train_up");
        var isOver = level == stage.GetInt("lv_limit");
        (child["Level"], child["Exp"]) = (level, isOver ? 0 : exp);
        // A stage that isn't grown passes into the next with its level kept. A grown one stays as
        // it is, for Seal to raise.
        if (isOver && !stage.GetBool("grown"))
            child["OffspringType"] = stage["next"];
        return Change(child, -1);
    }

    /// <summary>
    /// Trims just as Naming does, so checkName and Naming judge a name alike.
    /// </summary>
    static int Judge(string name) => Names.Judge(name.Trim(), NameRules.Shortest, LongestName, []);
}
