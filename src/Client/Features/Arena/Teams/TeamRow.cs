namespace Crownmere;

/// <summary>A team in a row of five heads, which can be carried to another row to change places with its team.</summary>
public abstract class TeamRow : Component
{
    static readonly string[] s_names = ["teamOne", "teamTwo", "teamThree"];

    /// <summary>Which team stands here, from 1.</summary>
    public int teamIndex { get; set; } = 1;

    public JsonTree? teamData { get; protected set; }

    /// <summary>Lets two rows change their teams, after one was carried to the other.</summary>
    internal static void Exchange(JsonTree drag)
    {
        if (drag.GetGameObject("srcObj")?.GetComponent<TeamRow>() is not { } from
            || drag.GetGameObject("tarObj")?.GetComponent<TeamRow>() is not { } to || !to.GetComponent<XDragItem>()!.Enabled)
            return;
        (from.teamData, to.teamData) = (to.teamData, from.teamData);
        from.UpdateTeam();
        to.UpdateTeam();
    }

    public void SetDragAble(bool isAble)
    {
        if (GetComponent<XDragItem>() is { } handle)
            handle.Enabled = isAble;
        gameObject.GetElement("btnDrag").SetActive(isAble);
    }

    public abstract void UpdateTeam();

    protected void Show(IEnumerable<JsonTree> heroes)
    {
        gameObject.GetWidget<Label>("title").SetTextKey(s_names[Math.Clamp(teamIndex, 1, s_names.Length) - 1]);
        var heads = gameObject.GetWidget<XList>("heroList");
        XHeads.Show(heads, heroes, XHeads.Size);
        // The finger takes the whole row, wherever it grips it.
        foreach (var head in heads)
            head.GetComponent<Collider>()!.Enabled = false;
    }
}

/// <summary>A team opposite another one, as the server takes it.</summary>
public sealed class XChangeTeamOrderDragDropItem : TeamRow
{
    bool m_isMyTeam = true;

    public void UpdateTeam(JsonTree? teamData, bool isMyTeam)
    {
        (this.teamData, m_isMyTeam) = (teamData, isMyTeam);
        UpdateTeam();
    }

    public override void UpdateTeam() =>
        Show((teamData ?? JsonTree.Empty).Values.OfType<JsonTree>().Select(HeroOf).OfType<JsonTree>());

    JsonTree? HeroOf(JsonTree entry)
    {
        var id = entry.GetString("heroidu");
        return m_isMyTeam ? Heroes.GetHeroByID(id) : XHeads.WithRow(entry, id);
    }
}

/// <summary>One of the teams that defend the player, as the server keeps it.</summary>
public sealed class XTeamDragDropItem : TeamRow
{
    public void UpdateTeam(JsonTree? team)
    {
        teamData = team;
        UpdateTeam();
    }

    public override void UpdateTeam() => Show((teamData ?? JsonTree.Empty).GetKeys().Select(Heroes.GetHeroByID).OfType<JsonTree>());
}
