/*
 * Lets lovers study their talents and turns the values into buffs and power. A lover's values lie
 * under Data in one of two forms: a number for each talent, handled here, or places with an id and
 * a value, left to PlacedTalents when a request names a place. In the first form Begin sets the
 * values to 0, Draw proposes a change without applying it, and Keep applies one and reckons the
 * power. A single study stores its proposal on the lover until replaceTalent keeps it or the next
 * study drops it; larger or automatic studies keep good changes at once.
 */
namespace Crownmere.Server;

/// <summary>
/// What lovers are gifted in, and how they study it. All talents of a lover are studied together. Requests that name a place
/// ("line_id") are for lovers whose talents lie in places, as those of heroes do; a lover has them in one way or the other.
/// </summary>
[Answers("LoverTalentAction")]
public sealed class LoverTalentActions(GameServer server) : PlacedTalents(server)
{
    /// <summary>
    /// Despite its key "forbid", Allowed is true while the lover may still study, and Studying
    /// refuses her when it is false.
    /// </summary>
    const string Place = "line_id", Change = "add_values", Strength = "talent_sword", Allowed = "forbid";
    const string Silk = "girl_debris", Gold = "girl_use";
    const int Talents = 5, Automatic = 2;

    /// <summary>The power of a talent whose value is 1.</summary>
    const double PowerOfValue = 20_000;

    /// <summary>How far a study can change a talent, as a share of its most: with plain thread, and with gold.</summary>
    const double Step = 0.05, Setback = 0.025, GoldenSetback = 0.01;

    static readonly int[] s_studies = [1, 10, 50, 100];

    /// <summary>
    /// This and the overrides that follow give PlacedTalents the paths, keys and items of lovers.
    /// The methods here that handle plain values write "girl_id" out themselves, so a change of
    /// that key must be made in both.
    /// </summary>
    protected override string View => LoverActions.Info;

    protected override string Roster => LoverActions.List;

    protected override string IdKey => "girl_id";

    protected override string RulePrefix => "girl_";

    protected override string Odds => "girl_gift_odds";

    protected override (string Book, string Stone, string Bond) Items => ("GIRL_REEL", "GIRL_STONE", "GIRL_EXCHANGE");

    public override void MakeVeteran(Player player)
    {
        player.Receive(JsonTree.Create("GIRL_DEBRIS", 400, "GIRL_USE", 45));
        foreach (var id in LoverActions.Won(player).Where(id => IsOpen(player, id)))
        {
            var lover = LoverActions.Lover(player, id);
            Begin(id, lover);
            // One study for every 6 of intimacy, so 30 gives 5. Each draw is kept, even one that
            // lowers the values, and no thread is taken for it.
            for (var i = 0; i < lover.GetInt(LoverActions.Intimacy) / 6; i++)
                Keep(id, lover, Draw(id, lover, Silk));
        }
        Group<LoverActions>().Reply(player);
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var id in LoverActions.Won(player))
            if (LoverActions.Lover(player, id).GetSubJsonTree(Data) is { } values)
                foreach (var key in values.Keys)
                {
                    // Tells the two forms apart by the entry itself: a subtree is a place that
                    // names its talent, while a plain number has the talent as its key.
                    var (talent, value) = values.GetSubJsonTree(key) is { } place ? (place.GetString("id"), place.GetDouble("values"))
                        : (key, values.GetDouble(key));
                    HeroActions.AddEffects(buffs, Server.Tables["girl_gift"].GetSubJsonTree(talent), value);
                }
    }

    public JsonTree? refreshLoverTalent(Player player, JsonTree request) => Refresh(player, request);

    public JsonTree? selectTalent(Player player, JsonTree request) => Select(player, request);

    public JsonTree? exchangeTalent(Player player, JsonTree request) => Exchange(player, request);

    public JsonTree? unlockLoverTalent(Player player, JsonTree request)
    {
        if (request.ContainsKey(Place))
            return Unlock(player, request);
        var id = request.Id("girl_id");
        var lover = LoverActions.Lover(player, id);
        // A lover who already has values is refused, because Begin would set them all back to 0.
        if (!IsOpen(player, id) || lover.ContainsKey(Data))
            throw new Refusal(Refusal.BadRequest);
        Begin(id, lover);
        return JsonTree.Create(Data, lover[Data], Allowed, true);
    }

    /// <summary>
    /// One study waits for the player's word. Many at once, and those that go on by themselves, keep what is better.
    /// </summary>
    public JsonTree? studyLoverTalent(Player player, JsonTree request)
    {
        if (request.ContainsKey(Place))
            return Study(player, request);
        var id = request.Id("girl_id");
        var column = request.Id("item_id");
        var kind = request.Number("type", 1, Automatic);
        var lover = Studying(player, id);
        // The request sends a position counted from 1, not a number of studies: 3 means 50.
        var studies = s_studies[request.Number("num", 1, s_studies.Length) - 1];
        if (column is not (Silk or Gold) || Server.Tables["girls"].GetSubJsonTree($"{id}.{column}") is not { Count: > 0 } cost)
            throw new Refusal(Refusal.BadRequest);
        var item = cost.Keys.First();
        // The items must suffice for all the studies asked for, even if fewer are done and paid in
        // the end.
        if (player.Count(item) < cost.GetInt64(item) * studies)
            throw new Refusal("no_enough_item");
        // A proposal still waiting was drawn for an earlier study; once this one begins it can no
        // longer be kept.
        lover.Remove(Change);
        var (reply, isOne) = (new JsonTree(), studies == 1 && kind != Automatic);
        var done = isOne ? 1 : 0;
        if (isOne)
            reply[Change] = lover[Change] = Draw(id, lover, column);
        else
        {
            // Whoever has learned all studies no further, and the lord keeps what that would have taken.
            for (; done < studies && !IsComplete(id, lover); done++)
            {
                var change = Draw(id, lover, column);
                // What counts is the sum over all talents, so a change may be kept though one of
                // them falls. A dropped change still counts as a study done and is paid for, as
                // "continue" goes on to done++.
                if (change.Values.OfType<JsonTree>().Sum(static talent => talent.GetDouble("new_num")) <= 0)
                    continue;
                Keep(id, lover, change);
                reply[Change] = change;
            }
            Tell(player, lover, reply);
        }
        // Pays for the studies done: if 50 were asked for at 2 items each and the lover was
        // complete after 37, 74 are taken.
        reply["syncItem"] = new List<JsonTree> { player.Change(item, -cost.GetInt64(item) * done) };
        // Reckoned after the payment: automatic study stops when what is left doesn't pay for one
        // more.
        if (!isOne)
            reply["is_stop"] = IsComplete(id, lover) || kind == Automatic && player.Count(item) < cost.GetInt64(item) ? 1 : 0;
        reply[Allowed] = lover[Allowed] = !IsComplete(id, lover);
        return reply;
    }

    public JsonTree? replaceTalent(Player player, JsonTree request)
    {
        if (request.ContainsKey(Place))
            return Replace(player, request);
        var id = request.Id("girl_id");
        var lover = LoverActions.Lover(player, id);
        // Without a waiting proposal there is nothing to keep, and the request is refused.
        // Removing it afterwards stops the same change from being applied twice.
        Keep(id, lover, lover.GetSubJsonTree(Change) ?? throw new Refusal(Refusal.BadRequest));
        lover.Remove(Change);
        lover[Allowed] = !IsComplete(id, lover);
        var reply = new JsonTree();
        Tell(player, lover, reply);
        return reply;
    }

    protected override JsonTree Find(Player player, string id) => LoverActions.Lover(player, id);

    /// <summary>
    /// Places are open to a lover who has no values yet or whose values hold a place "1"; one with
    /// plain values is turned away.
    /// </summary>
    protected override bool IsReady(string id, JsonTree owner) => !owner.ContainsKey(Data) || owner.GetSubJsonTree(Data + ".1") is not null;

    protected override bool AreAlike(string id, string other) => true;

    protected override (JsonTree? Row, int Times) PlaceOf(string id, string slot) =>
        (Server.Tables["girl_gift_line"].GetSubJsonTree(slot), Server.Tables["girl_gift_line"].GetInt($"1.{slot}.times"));

    /// <summary>
    /// The item that a plain study of this lover costs. Her row must have that column, or this
    /// fails.
    /// </summary>
    protected override string StoneOf(string id) => Server.Tables["girls"].GetSubJsonTree($"{id}.{Silk}")!.Keys.First();

    protected override void Renew(Player player, string id, JsonTree owner)
    {
        // Place values add up to the power in the same measure as in Keep: a sum of 0.035 gives
        // 700.
        owner[Strength] = (int)Math.Round(owner.GetSubJsonTreeList(Data).Sum(static place => place.GetDouble("values")) * PowerOfValue);
        Group<LoverActions>().Reply(player);
    }

    /// <summary>
    /// A lover without "intimacy_lock" counts as Closed, and so does one whose lock is at or above
    /// that number; no intimacy opens her.
    /// </summary>
    bool IsOpen(Player player, string id) =>
        Server.Tables["girls"].GetInt(id + ".intimacy_lock", LoverStudies.Closed) is < LoverStudies.Closed and var needed
        && LoverActions.Lover(player, id).GetInt(LoverActions.Intimacy) >= needed;

    JsonTree Studying(Player player, string id) =>
        LoverActions.Lover(player, id) is { } lover && lover.ContainsKey(Data) && lover.GetBool(Allowed)
            && !IsComplete(id, lover) ? lover : throw new Refusal("msg_code_109");

    /// <summary>A lover's talents, and the most that each can reach.</summary>
    IEnumerable<(string Id, double Most)> TalentsOf(string id) => Enumerable.Range(1, Talents)
        .Select(number => Server.Tables["girls"].GetSubJsonTree($"{id}.gift_skill_{number}")).OfType<JsonTree>()
        .Select(static talent => (talent.Keys.First(), talent.GetDouble(talent.Keys.First())));

    void Begin(string id, JsonTree lover)
    {
        var values = new JsonTree();
        foreach (var (talent, _) in TalentsOf(id))
            values[talent] = 0f;
        (lover[Data], lover[Allowed]) = (values, true);
    }

    /// <summary>
    /// Also true for a lover with no talents listed, so Studying refuses her instead of letting her
    /// study nothing.
    /// </summary>
    bool IsComplete(string id, JsonTree lover) =>
        TalentsOf(id).All(talent => LoverStudies.IsAtEnd(lover.GetDouble($"{Data}.{talent.Id}"), talent.Most));

    /// <summary>What a study would change: each talent by a little, but never beyond its ends.</summary>
    JsonTree Draw(string id, JsonTree lover, string column)
    {
        var change = new JsonTree();
        foreach (var (talent, most) in TalentsOf(id))
        {
            var now = lover.GetDouble($"{Data}.{talent}");
            var setback = column == Gold ? GoldenSetback : Setback;
            // The roll moves a talent by -2.5% to +2.5% of its most with thread, and by -1% to +4%
            // with gold. Taking "now" off after the clamp leaves the change that really fits: with
            // a most of 0.2 and 0.199 reached, a rise of 0.004 becomes 0.001, shown as a power of
            // 20.
            var by = Math.Clamp(now + most * (Server.Chance.NextDouble() * Step - setback), 0, most) - now;
            change[talent] = JsonTree.Create("new_num", (float)by, "power", (int)Math.Round(by * PowerOfValue));
        }
        return change;
    }

    void Keep(string id, JsonTree lover, JsonTree change)
    {
        var values = lover.GetSubJsonTree(Data)!;
        // Clamped again, because the change was rounded to float and may have waited since it was
        // drawn. The power is summed afterwards, from the new values.
        foreach (var (talent, most) in TalentsOf(id))
            values[talent] = (float)Math.Clamp(values.GetDouble(talent) + change.GetDouble(talent + ".new_num"), 0, most);
        lover[Strength] = (int)Math.Round(TalentsOf(id).Sum(talent => lover.GetDouble($"{Data}.{talent.Id}")) * PowerOfValue);
    }

    void Tell(Player player, JsonTree lover, JsonTree reply)
    {
        // Called for what it does to the player, as its result is dropped; "girl_sword" is read
        // for the reply only after it.
        Group<LoverActions>().Reply(player);
        (reply[Data], reply[Strength], reply["girl_sword"]) = (lover[Data], lover[Strength], lover["girl_sword"]);
    }
}
