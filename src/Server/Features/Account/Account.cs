namespace Crownmere.Server;

/// <summary>Somebody who plays: how he proves who he is, and his lords, at most one in each kingdom.</summary>
public sealed class Account : Record
{
    const string Lords = "lords", Last = "last";

    /// <summary>When it is deleted; 0 while nobody wants that.</summary>
    public long End => State.GetInt64("del_account_time");

    public string Mail => State.GetString("mailBindInfo.mail");

    public string Phone => State.GetString("binding_data.PH");

    /// <summary>The kingdoms in which he has a lord, that of the last one first.</summary>
    public IEnumerable<int> Kingdoms => Notes.GetTree(Lords).GetKeys().Select(int.Parse).OrderByDescending(k => k == LastKingdom);

    /// <summary>Where he plays when he doesn't say otherwise.</summary>
    public int LastKingdom
    {
        get => Notes.GetInt(Last);
        set => Notes.SetInt(Last, value);
    }

    /// <summary>The id of his lord who began in a kingdom; "" for none.</summary>
    public string LordIn(int k) => Notes.GetString($"{Lords}.{k}");

    public void Add(int k, Player lord) => Notes.SetString($"{Lords}.{k}", lord.Id);
}
