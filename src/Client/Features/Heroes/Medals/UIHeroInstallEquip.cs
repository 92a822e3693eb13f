namespace Crownmere;

/// <summary>An item for a hero before he uses it, with where it comes from.</summary>
public sealed class UIHeroInstallEquip : MilitaryItemUse
{
    protected override string Values => "effect";

    public static void Show(string hero_Id, string itemId, int position) => Show("HeroInstallEquipUI", hero_Id, itemId, position);

    protected override void Refresh()
    {
        base.Refresh();
        MilitaryItem.ShowSource(xSubObject("source"), itemId);
    }
}
