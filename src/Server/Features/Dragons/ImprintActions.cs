/*
 * Runs the imprints of a lord's dragon over three trees of his state: what each place wears, the
 * grade cast for each place, and a store of spare ones with their counts. The requests to cast,
 * wear, reinforce and smelt refuse what doesn't fit that state, change it, and end in Answer,
 * which sends the three trees back with the news of the store. Changes to the store go through
 * Store. Smelting and Prepare lower the cast grades to what is left. Only worn imprints give buffs
 * and power.
 */
namespace Crownmere.Server;

/// <summary>The imprints of the lord's dragon: cast grade by grade, worn one in each place, reinforced, and smelted again.</summary>
[Answers("DragonAction")]
public sealed class ImprintActions(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// Worn maps a place to the text "id#level", Cast maps a place to a grade, and Stored maps
    /// "id#level" to an entry with its count in "num". Equal imprints of one level share an entry,
    /// so reinforcing a stored one moves it to another key.
    /// </summary>
    const string Worn = DragonActions.Dragon + ".ipt", Cast = DragonActions.Dragon + ".i_lk", Stored = DragonActions.Dragon + ".i_bag";

    JsonTree Castings => Server.Tables["lair_seal_advance"];

    /// <summary>
    /// Rows go by id, then by level from 0. The subrow "1" of a level has its strength and what the
    /// step up to that level costs.
    /// </summary>
    JsonTree Reinforcements => Server.Tables["lair_seal_buff"];

    public override void Prepare(Player player) => ForgetSmelted(player);

    /// <summary>
    /// The dragon must be there already, since Store refuses a lord without one.
    /// </summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var (pos, grade, level) in new[] { (1, 3, 7), (2, 3, 10), (3, 2, 4), (4, 2, 10), (5, 1, 10), (6, 1, 3) })
        {
            player.State.SetString($"{Worn}.{pos}", $"SEAL{pos}_{grade}#{level}");
            player.State.SetInt($"{Cast}.{pos}", grade);
        }
        // The seventh place wears nothing, but its grade is on record. The SEAL7_1 put in the
        // store below back that up; with none left, ForgetSmelted would drop the record.
        player.State.SetInt(Cast + ".7", 1);
        foreach (var (id, level, count) in new[]
            { ("SEAL1_2", 10, 1), ("SEAL1_1", 0, 2), ("SEAL4_1", 6, 1), ("SEAL7_1", 2, 1), ("SEAL7_1", 0, 3) })
            Store(player, id, level, count);
        player.Change("BALL", 900);
        player.Change("SA_BOX2", 6);
        // The remainder is taken before the sum: material 5 gives 45 % 40 = 5, so 29 pieces.
        for (var material = 1; material <= ImprintName.Places; material++)
            player.Change($"DRA_{material}", 24 + 9 * material % 40);
    }

    /// <summary>The game shows a dot from its first frame on, and asks for the imprints only later.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        // The rest of the log-in brings it.
        if (player.State.GetSubJsonTree(DragonActions.Dragon) is { } dragon)
            dragon["imp_red"] = Enumerable.Range(1, ImprintName.Places).Any(pos => CanDoMore(player, pos));
    }

    /// <summary>Whether a place could wear something better, or have its next grade cast.</summary>
    bool CanDoMore(Player player, int pos)
    {
        var stored = player.State.GetTree(Stored).Values.OfType<JsonTree>().Where(imprint => imprint.GetInt("pos") == pos).ToList();
        // After the last grade there is no next row, so casting can't light the dot.
        var next = Next(player, pos);
        var canPay = next is not null && player.Has(next.GetSubJsonTree("need_item"));
        if (ImprintName.Split(player.State.GetString($"{Worn}.{pos}")) is not var (id, level))
            return stored.Count > 0 || canPay && next!.GetInt("grade") == 1;
        // Grade counts before level, so a stored imprint of grade 3 at level 0 beats a worn one of
        // grade 2 at level 10. Below its top level the worn one needs goods for one more step; at
        // the top, goods for the next casting count instead.
        var grade = Castings.GetInt(id + ".grade");
        return stored.Exists(imprint => (imprint.GetInt("grade"), imprint.GetInt("lv")).CompareTo((grade, level)) > 0)
            || (level < TopLevel(id) ? player.Has(Reinforcements.GetSubJsonTree($"{id}.{level + 1}.1.need")) : canPay);
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var imprint in WornOnes(player))
            buffs.AddNumberic(Effects.Sum(imprint));
    }

    public override long Power(Player player) => WornOnes(player).Sum(static imprint => imprint.GetInt64("1.strength"));

    public JsonTree? myImprint(Player player, JsonTree request)
    {
        // Called only for its refusal: Answer relies on a dragon being there.
        DragonActions.BodyOf(player);
        return Answer(player, []);
    }

    /// <summary>
    /// Casts the next grade for a place. The one before must be as strong as it gets; when the place wears it, the new one is put on, and
    /// the old one goes to the store.
    /// </summary>
    public JsonTree? makeImprint(Player player, JsonTree request)
    {
        DragonActions.BodyOf(player);
        var id = request.Id("imprint");
        var isWorn = request.Number("dress", 0, 1) == 1;
        var news = new List<JsonTree>();
        var row = Server.Tables.Row("lair_seal_advance", id);
        var pos = row.GetInt("pos");
        var grade = row.GetInt("grade");
        var need = row.GetSubJsonTree("need_item")!;
        var worn = player.State.GetString($"{Worn}.{pos}");
        // Grades come strictly in turn: with 2 on record only 3 passes. "dress" must also agree
        // with whether the place wears something, so a request made from an outdated view is
        // refused.
        if (grade != player.State.GetInt($"{Cast}.{pos}") + 1 || isWorn != (worn != ""))
            throw new Refusal(Refusal.BadRequest);
        var before = isWorn
            ? ImprintName.Split(worn)
            : player.State.GetSubJsonTreeList(Stored).Where(imprint => imprint.GetInt("pos") == pos)
                .MaxBy(static imprint => imprint.GetInt("lv")) is { } stored
            ? (stored.GetString("id"), stored.GetInt("lv")) : null;
        // With no earlier imprint at hand only grade 1 can be cast.
        if (before is var (old, level) ? level < TopLevel(old) : grade > 1)
            throw new Refusal("mussVerbessert");
        player.Pay(need);
        if (isWorn)
        {
            // The new imprint starts at level 0, while the old one keeps its level in the store.
            player.State.SetString($"{Worn}.{pos}", id + "#0");
            news.Add(Store(player, before!.Value.Item1, before.Value.Item2, 1));
        }
        else
        {
            news.Add(Store(player, id, 0, 1));
        }
        player.State.SetInt($"{Cast}.{pos}", grade);
        return Answer(player, news);
    }

    /// <summary>Puts an imprint on (type 1), takes it off (2) or changes it for another one (3).</summary>
    public JsonTree? setImprint(Player player, JsonTree request)
    {
        var type = request.Number("type", 1, 3);
        var pos = request.Number("pos", 1, ImprintName.Places);
        var news = new List<JsonTree>();
        var worn = player.State.GetString($"{Worn}.{pos}");
        // Type 1 needs an empty place; 2 and 3 need one that wears something.
        if (worn == "" != (type == 1))
            throw new Refusal(Refusal.BadRequest);
        if (type != 2)
        {
            var (id, level) = Named(request);
            if (Castings.GetInt(id + ".pos") != pos)
                throw new Refusal(Refusal.BadRequest);
            // Taking it from the store comes first, so a lord who lacks it is refused before the
            // place changes.
            news.Add(Store(player, id, level, -1));
            player.State.SetString($"{Worn}.{pos}", $"{id}#{level}");
        }
        else
        {
            player.State.GetSubJsonTree(Worn)!.Remove($"{pos}");
        }
        // Goes by what was read before the change, as the place holds something else by now.
        if (worn != "" && ImprintName.Split(worn) is var (old, had))
            news.Add(Store(player, old, had, 1));
        return Answer(player, news);
    }

    /// <summary>Reinforces an imprint up to a level; that of a place, or with place 0 one from the store.</summary>
    public JsonTree? upImprint(Player player, JsonTree request)
    {
        var (pos, (id, level)) = (request.Number("pos", 0, ImprintName.Places), Named(request));
        var (news, spent) = (new List<JsonTree>(), new JsonTree());
        // Without a level above 0 in the request the goal is one step up: from 3 to 4.
        var goal = request.Number("lv") is > 0 and var asked ? asked : level + 1;
        if (goal <= level || goal > TopLevel(id) || pos > 0 && player.State.GetString($"{Worn}.{pos}") != $"{id}#{level}")
            throw new Refusal(Refusal.BadRequest);
        // Adds up every step passed: from 3 to 6 the costs of 4, 5 and 6 are paid at once.
        for (var step = level + 1; step <= goal; step++)
            spent.AddNumberic(Reinforcements.GetSubJsonTree($"{id}.{step}.1.need")!);
        player.Pay(spent);
        if (pos > 0)
            player.State.SetString($"{Worn}.{pos}", $"{id}#{goal}");
        else
            news = [Store(player, id, level, -1), Store(player, id, goal, 1)];
        return Answer(player, news);
    }

    /// <summary>Smelts imprints of the store. What they were cast and reinforced with comes back.</summary>
    public JsonTree? cleanImprint(Player player, JsonTree request)
    {
        var asked = request.Tree("imprints");
        var news = new List<JsonTree>();
        var back = new JsonTree();
        foreach (var key in asked.GetKeys())
        {
            var ((id, level), count) = (Known(key), Count(asked[key]));
            // Refuses more than the store has, which also bounds the loop below.
            news.Add(Store(player, id, level, -count));
            for (var i = 0; i < count; i++)
            {
                back.AddNumberic(Castings.GetSubJsonTree(id + ".need_item")!);
                // One imprint at level 3 gives back its casting and steps 1, 2 and 3.
                for (var step = 1; step <= level; step++)
                    back.AddNumberic(Reinforcements.GetSubJsonTree($"{id}.{step}.1.need")!);
            }
        }
        // Must follow the removals, because it reads what is still stored, and precede Answer,
        // which sends the cast grades.
        ForgetSmelted(player);
        return news.Count > 0 ? Answer(player, news, player.Receive(back)) : throw new Refusal(Refusal.BadRequest);

        // The count has to be above 0, as Store would add imprints for a negative one.
        static int Count(object? value) => int.TryParse($"{value}", out var count) && count > 0
            ? count : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>What he has smelted the lord can cast again: in each place the one after the best that he still has comes next.</summary>
    void ForgetSmelted(Player player)
    {
        var cast = player.State.GetTree(Cast);
        foreach (var pos in cast.GetKeys())
        {
            var worn = ImprintName.Split(player.State.GetString($"{Worn}.{pos}")) is var (id, _) ? Castings.GetInt(id + ".grade") : 0;
            // The worn grade, 0 for none, keeps Max from failing on an empty store.
            var best = player.State.GetSubJsonTreeList(Stored).Where(imprint => imprint.GetString("pos") == pos)
                .Select(static imprint => imprint.GetInt("grade")).Append(worn).Max();
            // Records only go down: if 3 was cast and 2 is the best left, 3 can be cast again.
            // With nothing left the place starts over at grade 1.
            if (best == 0)
                cast.Remove(pos);
            else if (best < cast.GetInt(pos))
                cast[pos] = best;
        }
    }

    /// <summary>What can be cast next for a place; null after the last grade.</summary>
    JsonTree? Next(Player player, int pos) => Castings.Values.OfType<JsonTree>().FirstOrDefault(row =>
        row.GetInt("pos") == pos && row.GetInt("grade") == player.State.GetInt($"{Cast}.{pos}") + 1);

    JsonTree Answer(Player player, List<JsonTree> news, List<JsonTree>? items = null)
    {
        var dragon = player.State.GetSubJsonTree(DragonActions.Dragon)!;
        return JsonTree.Create("ipt", dragon["ipt"], "i_lk", dragon["i_lk"], "i_bag", dragon["i_bag"], "syncImp", news, "syncItem", items ?? [],
            "total_sword", Server.Actions.Groups.Sum(group => group.Power(player)));
    }

    /// <summary>Adds to the store or takes from it, and gives the news of that.</summary>
    JsonTree Store(Player player, string id, int level, int difference)
    {
        DragonActions.BodyOf(player);
        var store = player.State.GetSubJsonTree(Stored)!;
        var key = $"{id}#{level}";
        var row = Server.Tables.Row("lair_seal_advance", id);
        var count = store.GetTree(key).GetInt("num") + difference;
        if (count < 0)
            throw new Refusal(Refusal.NotEnough);
        // Grade and place are copied from the table, so that stored imprints can be compared and
        // filtered without looking them up.
        var entry = JsonTree.Create("id", id, "grade", row.GetInt("grade"), "lv", level, "pos", row.GetInt("pos"), "num", count);
        if (count == 0)
            store.Remove(key);
        else
            store[key] = entry;
        // A copy, so that "diff" stays out of the saved entry. When the last one goes, the news
        // still tells of it, with "num" 0.
        var news = entry.Clone();
        news["diff"] = difference;
        return news;
    }

    /// <summary>
    /// Empty places and names without a row are left out.
    /// </summary>
    IEnumerable<JsonTree> WornOnes(Player player) => player.State.GetTree(Worn).Values
        .Select(worn => ImprintName.Split($"{worn}") is var (id, level) ? Reinforcements.GetSubJsonTree($"{id}.{level}") : null)
        .OfType<JsonTree>();

    /// <summary>
    /// Level 0 has a row too, so 11 rows mean a top level of 10. The id must be in the table.
    /// </summary>
    int TopLevel(string id) => Reinforcements.GetSubJsonTree(id)!.Count - 1;

    (string Id, int Level) Named(JsonTree request) => Known(request.Text("imprint"));

    /// <summary>Refuses what names no imprint.</summary>
    (string Id, int Level) Known(string imprint) =>
        ImprintName.Split(imprint) is var (id, level) && Castings.GetKeys().Contains(id) && level >= 0 && level <= TopLevel(id)
        ? (id, level) : throw new Refusal(Refusal.BadRequest);
}
