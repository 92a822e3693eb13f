namespace Crownmere;

/// <summary>Lets a player without an alliance choose between joining one and founding his own.</summary>
public sealed class UIStrongestUnionJoin : XUI
{
    public const string Name = "StrongestUnionJoinUI";

    public UIStrongestUnionJoin() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="reset_help_join_union_flag">Running work no longer suggests an alliance.</param>
    public static void Show(bool reset_help_join_union_flag)
    {
        UIMgr.instance.ShowUI(Name);
        if (reset_help_join_union_flag)
            City.HelpJoinUnionFlag = false;
    }

    public override void OnStart()
    {
        xButton("JoinUnionBtn").SetListener(_ =>
        {
            CloseUI();
            UIStrongestUnionList.Show();
        });
        xButton("createBtn").SetListener(_ =>
        {
            if (AllianceCard.IsAway("transmission_rule1"))
                return;
            CloseUI();
            UICreatStrongestUnion.Show();
        });
    }
}
