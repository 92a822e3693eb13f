namespace Crownmere.Server;

/// <summary>
/// An alliance. Its state is what everybody may read of it; its notes hold its people and papers. Who belongs to it stands here only.
/// </summary>
public sealed class Alliance : Record
{
    // The posts, from the highest.
    public const int Leader = (int)UNION_MEMBER_POST.LEADER, Deputy = (int)UNION_MEMBER_POST.DEPUTY_LEADER,
        Manager = (int)UNION_MEMBER_POST.MANAGER, Elite = (int)UNION_MEMBER_POST.ELITE, Newcomer = (int)UNION_MEMBER_POST.MEMBER;

    /// <summary>A time that doesn't come.</summary>
    internal const long Never = long.MaxValue / 2;

    /// <summary>Each member's post and when he joined, by his player id. Those who left while their post is kept are there too.</summary>
    public JsonTree Members => Notes.GetSubJsonTree("members")!;

    /// <summary>Who wants to be admitted, and since when.</summary>
    public JsonTree Applicants => Notes.GetSubJsonTree("applicants")!;

    /// <summary>What members need help with: a list for each player id.</summary>
    public JsonTree Pleas => Notes.GetSubJsonTree("pleas")!;

    /// <summary>Since when its leader leads it; 0 for its founder.</summary>
    public long LedSince { get => Notes.GetInt64("led_since"); set => Notes["led_since"] = value; }

    /// <summary>
    /// Since when those lead it, one after the other, whom their allies didn't know as leaders yet. Whoever was there before is an old ally.
    /// </summary>
    public long OldSince { get => Notes.GetInt64("old_since", LedSince); set => Notes["old_since"] = value; }

    /// <summary>Since when its leader may end all that it has. Older worlds didn't note it.</summary>
    public long FreeSince { get => Notes.GetInt64("free_since", LedSince > 0 ? Never : 0); set => Notes["free_since"] = value; }

    /// <summary>Since when players of two alliances are together in it.</summary>
    public long UnitedSince { get => Notes.GetInt64("united_since"); set => Notes["united_since"] = value; }

    /// <summary>The player ids of the members.</summary>
    public List<string> People => Members.GetKeys().FindAll(Has);

    public string LeaderId => People.Find(id => PostOf(id) == Leader) ?? "";

    public bool IsFull => IsFullFor("");

    public bool Has(string id) => Members.GetSubJsonTree(id) is { } member && member.GetInt("remain_position") == 0;

    /// <summary>How many places are taken, as a lord sees it: whose post is kept has a place too, and nobody but he can take it.</summary>
    public int TakenFor(string id) => Members.Count - (Members.ContainsKey(id) && !Has(id) ? 1 : 0);

    public bool IsFullFor(string id) => TakenFor(id) >= State.GetInt("maxmember");

    /// <summary>Since when somebody belongs to it, or to one that has become one with it.</summary>
    public long Since(string id) => Members.GetInt64(id + ".join_time");

    /// <summary>Since when a member knows all the others, be it that he has come to them or that two alliances have become one.</summary>
    public long KnownSince(string id) => Math.Max(Since(id), UnitedSince);

    /// <summary>A member's post; 0 for everybody else.</summary>
    public int PostOf(string id) => Has(id) ? Members.GetInt(id + ".status") : 0;
}
