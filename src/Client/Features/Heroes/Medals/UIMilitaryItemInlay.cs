namespace Crownmere;

/// <summary>An item for a hero before he uses it.</summary>
public sealed class UIMilitaryItemInlay : MilitaryItemUse
{
    protected override string Values => "cp";

    public static void Show(string hero_Id, string itemId, int position) => Show("MilitaryItemInlayUI", hero_Id, itemId, position);

    public override void OnClose(XEvent e) => UIMgr.instance.CloseUI("MilitaryItemCompoundUI");
}
