namespace Crownmere;

/// <summary>What an item is good for, and whether a hero can use it yet. Medals are used on his way to the next rank.</summary>
public abstract class MilitaryItemUse : MilitaryItemScreen
{
    /// <summary>The column of the table "item" that says what it adds.</summary>
    protected abstract string Values { get; }

    public override void OnStart()
    {
        base.OnStart();
        xButton("InstallBtn").SetListener(_ => UIHeroQualityBreach.Show(hero_Id));
    }

    protected override void Refresh()
    {
        base.Refresh();
        var item = ZemItemController.GetItemCfg(itemId) ?? JsonTree.Empty;
        var hero = Heroes.GetHeroServerDataByID(hero_Id) ?? JsonTree.Empty;
        var isGrown = hero.GetInt("lv") >= MilitaryItem.Recipe(itemId).GetInt("need_lv");
        xLabel("desc").SetTextKey(item.GetString("describe"));
        var values = item.GetTree(Values);
        var added = values.GetKeys().FindAll(key => values.GetFloat(key) > 0);
        xWidget<XList>("list").Fill(added, (row, key) =>
        {
            row.GetWidget<Label>("name").SetTextKey(key);
            row.GetWidget<Label>("value").SetText("+" + PropertyFormatMgr.FormatPropValue(key, values.GetFloat(key)));
        });
        var need = $"{Localization.Get("word_WearGrade")} {BuildingStars.Level(item.GetInt("need_herolv"))}";
        xLabel("needLv").SetText($"{(isGrown ? Tints.Better : Tints.Worse)}{need}[-]");
        xButton("InstallBtn").IsEnabled = isGrown && Bag.GetItemCount(itemId) > 0
            && Heroes.HeroCanUpQuality(Heroes.GetHeroByID(hero_Id)!, false);
    }
}
