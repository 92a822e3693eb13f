/*
 * Offers the marches the player can send to another castle. ShowMarches gives each button its
 * action, or null where the relation to the owner rules it out. Each action makes its own checks
 * first and closes this screen only once they pass, so a refusal leaves the castle open under the
 * message. The next screen then takes over with the cell's data or place.
 */
namespace Crownmere;

/// <remarks>Armies that the player may send there: against strangers, or to help his allies.</remarks>
public sealed partial class UIPlayerCastle
{
    /// <summary>From this level on a castle scouts any other one; below, none that is so many levels higher.</summary>
    const int FarSighted = 30, TooHigh = 10;

    void ShowMarches(bool isAlly, bool isStranger)
    {
        Lead("ScoutBtn", isStranger, Scout);
        Lead("AttachBtn", isStranger, () => IfUnshielded(() => UIWarFever.Check(x, y, () => Send(MARCH_TP.MARCH_TP_ATK_PLAYER))));
        Lead("MassAttachBtn", isStranger, Rally);
        Lead("GarrisonBtn", isAlly, () => Send(MARCH_TP.MARCH_TP_GARRISON));
        Lead("TransportResBtn", isAlly, () => CloseAnd(UITransportResources.Show));
        Lead("SupportBtn", isAlly, () => CloseAnd(UIWorldSupportAlly.Show));

        void Lead(string button, bool isShown, Action? open) => xButton(button).LeadTo(isShown ? open : null);
    }

    void Scout()
    {
        // A castle of level 12 may scout owners up to level 22 and is refused at 23; from level 30
        // the gap no longer counts.
        if (City.castleLevel < FarSighted && Owner.GetInt("lv") > City.castleLevel + TooHigh)
            UIMgr.instance.ShowMessage("levelTooHigh");
        else
            IfUnshielded(() =>
            {
                CloseUI();
                UIWorldScout.Show(data);
            });
    }

    void CloseAnd(Action<JsonTree> show)
    {
        CloseUI();
        show(data);
    }

    void Rally()
    {
        // Membership comes first, then the hall, so the player reads about the first thing that he
        // lacks.
        if (!Alliance.isJoinUnion)
            UIMgr.instance.ShowMessage("rally_function_1");
        else if (!City.CheckBuilding(EnumBuildName.Mass_Hall))
            UIMgr.instance.ShowMessage("rally_function_2");
        else
            IfUnshielded(() => UIWarFever.Check(x, y, () =>
            {
                CloseUI();
                UIWorldRallySelectTime.Show(k, x, y, MAP_TP.CITY);
            }));
    }

    void Send(MARCH_TP kind)
    {
        // Read while the screen is still open, and handed on as it was then.
        var place = Place;
        CloseUI();
        UISelectArmyToMarch.Show(kind, place, MAP_TP.CITY);
    }
}
