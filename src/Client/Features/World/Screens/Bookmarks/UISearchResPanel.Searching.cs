/*
 * Turns the chosen row and level into one map query and acts on the answer. Search stores the
 * choice in PlayerPrefs, then asks WorldMap; a non-empty "pos" in the reply leads to GoTo, and
 * anything else to GiveUp. GiveUp keeps the failed search in m_failed, which Search and SetLevel
 * compare with the next one.
 */
namespace Crownmere;

/// <remarks>The search itself.</remarks>
public sealed partial class UISearchResPanel
{
    /// <summary>What the map calls the thing that is searched for.</summary>
    string MapId => selectedType switch
    {
        EnumKingdom.TYPE_RES => ((int)Enum.Parse<ResType>(Selected.GetString("name"))).ToString(),
        EnumKingdom.TYPE_MONSTER => short.Parse(IdOf(Selected)).ToString(),
        EnumKingdom.TYPE_NEST => WorldController.GetLairIdByLv(selectedLv),
        _ => "",
    };

    void Search()
    {
        // Taken once, so the reply is judged by what was asked, even if the player has since
        // chosen another row or level.
        var search = (Type: selectedType, Level: selectedLv, Id: MapId);
        if (m_failed == search)
        {
            UIMgr.instance.ShowMessage("search_kingdom_tips2");
            return;
        }
        PlayerPrefs.SetInt(LAST_SEARCH_TYPE, search.Type);
        PlayerPrefs.SetInt(SEARCH_ID_LV + IdOf(Selected), search.Level);
        PlayerPrefs.SetString(LAST_SEARCH_ID, IdOf(Selected));
        WorldMap.GetSearchResPos(search.Type, search.Level, search.Id, WhileOpen(reply =>
        {
            if (reply.GetSubJsonTree("pos") is { Count: > 0 } found)
                GoTo(search.Type, found);
            else
                GiveUp(search);
        }), 0);
    }

    void GiveUp((int Type, int Level, string Id) search)
    {
        TaskManager.instance.waitTask = null;
        UIMgr.instance.ShowMessage("search_kingdom_tips2");
        m_failed = search;
        // The level stays as it is; the call makes the search button follow m_failed, which must
        // therefore be set first.
        SetLevel(selectedLv);
        PlayerEvents.FireEvent(CommonEventName.FindResGrid);
    }

    void GoTo(int type, JsonTree found)
    {
        var (x, y) = (found.GetInt("x"), found.GetInt("y"));
        if (IsTaskForMonsters)
            CloseUI();
        UIWorldMap.ShowAndMove(x, y, k: Lord.k);
        if (type == EnumKingdom.TYPE_RES && x != 0 && y != 0)
            PlayerEvents.FireEvent(CommonEventName.FindResGrid, JsonTree.Create("pos", found));
    }
}
