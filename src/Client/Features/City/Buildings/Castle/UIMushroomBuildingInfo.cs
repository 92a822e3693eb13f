/*
 * Offers the rewards a mushroom can give and hands the player's pick on. Show asks for the offer
 * first, then has CityLinks close up on the building, and opens the screen with both. OnShow fills
 * the list and preselects a reward; a tap only moves the selection, and nothing is picked until
 * OkBtn is pressed.
 */
namespace Crownmere;

/// <summary>Lets the player choose what a grown mushroom gives.</summary>
public sealed class UIMushroomBuildingInfo : BuildingScreen
{
    string m_select_reward_id = "";

    public static void Show(string build_idu) => Mushrooms.MushroomView(build_idu, offer =>
        CityLinks.CloseUp(build_idu, 0, () =>
            UIMgr.instance.ShowUI("MushroomBuildingInfoUI", JsonTree.Create("build_idu", build_idu, "data", offer))));

    public override void OnStart()
    {
        xButton("OkBtn").SetListener(_ =>
        {
            // Pick is passed the building alone, so the reward is put into this shared field
            // before the call. OnShow reads it again to preselect the same reward next time.
            Mushrooms.selectRewardId = m_select_reward_id;
            CloseUI();
            if (m_select_reward_id != "")
                Mushrooms.Pick(m_build_idu);
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var rewards = e.ps.GetSubJsonTree("data")?.GetStringList("reward_keys") ?? [];
        // The reward confirmed last stays selected if this offer has it, else the first one is
        // taken. An empty offer gives "", and OkBtn then just closes the screen.
        m_select_reward_id = rewards.Contains(Mushrooms.selectRewardId) ? Mushrooms.selectRewardId : rewards.FirstOrDefault("");
        xWidget<XList>("XList").Fill(rewards, (element, id) =>
        {
            var reward = ConfigManager.GetConfig("mushroom_house", id)!;
            element.Name = id;
            element.GetWidget<XZemViewBox>("box").SetItem(reward.GetString("item"), reward.GetInt("num"));
            element.GetWidget<Label>("name").SetText(ZemItemController.GetItemName(reward.GetString("item")));
            element.SetListener(_ => Select(id));
        });
        Select(m_select_reward_id);
    }

    void Select(string id)
    {
        m_select_reward_id = id;
        // Rows are matched by the names that Fill gave them, so the list must be filled before
        // this runs.
        foreach (var element in xWidget<XList>("XList"))
            element.gameObject.GetElement("chosen").SetActive(element.gameObject.Name == id);
    }
}
