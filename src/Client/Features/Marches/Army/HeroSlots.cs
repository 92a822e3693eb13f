namespace Crownmere;

/// <summary>Six places for the heroes who lead an army. The castle's level opens them, and the lord stands first.</summary>
static class HeroSlots
{
    const int All = 6;

    /// <param name="list">Its elements are "hero_slot".</param>
    /// <param name="heroes">The ids of those who are chosen.</param>
    /// <param name="onTap">Gets the tapped hero; "" for a free place.</param>
    public static void Show(XList list, IEnumerable<string> heroes, Action<string> onTap)
    {
        var leaders = heroes.OrderByDescending(static id => id == Lord.head).ToList();
        list.Fill(Enumerable.Range(0, All), (slot, place) =>
        {
            var head = slot.GetWidget<XHeroHead>("vb");
            var id = leaders.ElementAtOrDefault(place) ?? "";
            var isOpen = place < City.GetHeroMarchLimit();
            slot.GetElement("add").SetActive(isOpen && id == "");
            slot.GetElement("Lock").SetActive(!isOpen);
            if (Heroes.GetHeroByID(id) is { } hero)
                head.SetHead(hero, true, true, "", false, false, false);
            else
                head.Clear(false);
            head.gameObject.SetListener(_ =>
            {
                if (isOpen)
                    onTap(id);
                else
                    UIMgr.instance.ShowMessage("march_slot_closed");
            });
        });
    }
}
