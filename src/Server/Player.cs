using Google.Protobuf;

namespace Crownmere.Server;

/// <summary>
/// A player: his State, which his client receives at log-in and hears of whenever it changes, and his connection while he is here.
/// </summary>
public sealed partial class Player : Record
{
    /// <summary>Names the account of somebody who plays.</summary>
    internal const string Owner = "account";

    bool m_hadAccount;

    public string Key => State.GetString("uidk");

    public string Name => State.GetString("name");

    /// <summary>Where he is himself.</summary>
    public LordState LordState
    {
        get => (LordState)State.GetInt("lord.lordState");
        set => State.SetInt("lord.lordState", (int)value);
    }

    /// <summary>Whether somebody plays him; the server plays all others.</summary>
    public bool HasAccount => Notes.frozen ? m_hadAccount : FindAccount();

    /// <summary>Set while the player's socket is open and logged in.</summary>
    public Gate? Gate { get; set; }

    /// <summary>
    /// Keeps what his client can't hear: from its log-in until its socket opens, and while that is closed for a moment. Then it is the gate
    /// that he had.
    /// </summary>
    public Gate? Missed { get; set; }

    /// <summary>All his lasting bonuses. Whenever one changes, this is another tree.</summary>
    internal JsonTree? Bonuses => State.GetSubJsonTree("update_buff");

    /// <summary>When his standing was reckoned last.</summary>
    internal long Reckoned { get; set; }

    /// <summary>What can't change isn't looked up: all lords are asked again and again whether they have an account.</summary>
    internal override void Lock(bool isLocked)
    {
        base.Lock(isLocked);
        m_hadAccount = FindAccount();
    }

    bool FindAccount() => Notes.ContainsKey(Owner) || Notes.ContainsKey(Accounts.OldNames);

    /// <summary>The state's two halves at log-in: what the player has (city, bag, heroes), and everything that says who he is.</summary>
    public JsonTree Half(bool ofPossessions)
    {
        var half = new JsonTree();
        foreach (var (key, value) in State)
            if (ofPossessions == (value is JsonTree && key is not ("lord" or "user_info")))
                half[key] = value;
        return half;
    }

    /// <summary>Whether his client hears what he is told, at once or when its next line opens.</summary>
    internal bool Hears => Line is not null;

    /// <summary>A device that he has left hears nothing more, and the next one has it kept.</summary>
    Gate? Line => Gate?.Player is not null ? Gate : Missed;

    /// <summary>
    /// Sends a message to the player's client. Without one it is lost, as the next log-in brings the whole state.
    /// </summary>
    public void Push(short number, JsonTree message) => Line?.Send(number, message);

    /// <summary>Lets the player's client know what its data have beside his State, which tells itself.</summary>
    /// <param name="path">Where.</param>
    /// <param name="values">What there is now. The rest of that place stays.</param>
    public void Tell(string path, JsonTree values) => Tell(path, values.ToString());

    /// <param name="name">What has a single value.</param>
    /// <inheritdoc cref="Tell(string, JsonTree)"/>
    public void Tell(string name, string value) =>
        Push(ZemMsgNo.ACK_NOTICE_KV, JsonTree.Create("kv", new List<JsonTree> { JsonTree.Create("k", name, "v", value) }));

    /// <summary>Lets the player's client know how many of something wait for him, for its red dots.</summary>
    public void Tell(params ReadOnlySpan<(MAIL_RED_TYPE What, int Count)> counts)
    {
        var tips = new List<JsonTree>();
        foreach (var (what, count) in counts)
            tips.Add(JsonTree.Create("k", (int)what, "v", count));
        Push(ZemMsgNo.ACK_SYS_NOTICE_RED_TIP, JsonTree.Create("redTip", tips));
    }

    public void Push(short number, IMessage message) => Line?.Send(number, message);
}
