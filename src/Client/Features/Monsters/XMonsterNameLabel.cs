namespace Crownmere;

/// <summary>Names a monster in the colour of its strength.</summary>
public sealed class XMonsterNameLabel : XUIBehaviour
{
    JsonTree? m_monsterCfg;

    /// <summary>Whether its level follows the name.</summary>
    public bool showLevel { get; set; }

    /// <summary>That level; 0 for the one of its row.</summary>
    public int level { get; set; }

    /// <summary>The monster's row: "name", "level" and "quality_level_show".</summary>
    public JsonTree? monster
    {
        get => m_monsterCfg;
        set
        {
            m_monsterCfg = value;
            Refresh();
        }
    }

    protected override void Refresh()
    {
        if (monster is null || gameObject.GetComponent<Label>() is not { } label)
            return;
        var suffix = showLevel ? $" ({BuildingStars.Level(level > 0 ? level : monster.GetInt("level"))})" : "";
        label.SetText(Localization.Get(monster.GetString("name")) + suffix);
        label.Color = XColorTable.MonsterQualityToColor(monster.GetInt("quality_level_show"));
    }
}
