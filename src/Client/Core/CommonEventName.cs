/*
 * Gives shared events a compile-time constant, so that whoever fires and whoever listens use one
 * string and a slip in the name fails to compile. With nameof the string is the identifier itself,
 * so renaming a constant also changes the name that is fired, and a place that spells it as a
 * literal no longer matches. EventController compares names exactly, case included, and splits
 * them only at dots; none of these has a dot, so each is a single piece at the top level.
 */
namespace Crownmere;

/// <summary>Names of events that several features share.</summary>
public static class CommonEventName
{
    public const string Login_Process_Break = nameof(Login_Process_Break);
    public const string Show_Queue_Item_Arrow = nameof(Show_Queue_Item_Arrow);
    public const string Update_Queue_Item_Info = nameof(Update_Queue_Item_Info);
    public const string Show_Level_Arrow = nameof(Show_Level_Arrow);
    public const string Show_MainUI_Btn_Arrow = nameof(Show_MainUI_Btn_Arrow);
    public const string Show_MainUI_Btn_List = nameof(Show_MainUI_Btn_List);
    public const string Show_MainUI_Task_Arrow = nameof(Show_MainUI_Task_Arrow);
    public const string Show_MainUI_Queue_View = nameof(Show_MainUI_Queue_View);
    public const string LookAt_Hero = nameof(LookAt_Hero);
    public const string Select_Hero = nameof(Select_Hero);
    /// <summary>
    /// The misspelling is part of the string too, so correcting it here would leave unheard whoever
    /// spells the event as a literal.
    /// </summary>
    public const string Refersh_Magic_UI = nameof(Refersh_Magic_UI); // sic
    /// <summary>
    /// A separate string from Show_Queue_Item_Arrow; listeners of the one don't hear the other.
    /// </summary>
    public const string Show_Main_Queue_Item_Arrow = nameof(Show_Main_Queue_Item_Arrow);
    public const string Show_Close_Pub_Arrow = nameof(Show_Close_Pub_Arrow);
    public const string Change_Hero = nameof(Change_Hero);
    public const string Show_Hero_Part = nameof(Show_Hero_Part);
    public const string Show_Breach_Anim = nameof(Show_Breach_Anim);
    public const string Show_Up_Star = nameof(Show_Up_Star);
    public const string Hero_Awake_Up = nameof(Hero_Awake_Up);
    public const string Change_Item_HEROS = nameof(Change_Item_HEROS);
    public const string Send_BiaoQing = nameof(Send_BiaoQing);
    public const string Update_Chat_Channel = nameof(Update_Chat_Channel);
    public const string Update_Chat_Bg = nameof(Update_Chat_Bg);
    public const string Select_Hallow = nameof(Select_Hallow);
    public const string Update_Hallow_View = nameof(Update_Hallow_View);
    /// <summary>
    /// Underscores make no levels: firing this looks up one whole piece and doesn't reach the
    /// listeners of Select_Hallow, as a name "Select_Hallow.Rank_Item" would.
    /// </summary>
    public const string Select_Hallow_Rank_Item = nameof(Select_Hallow_Rank_Item);
    public const string Update_Chat_Remind_Tip = nameof(Update_Chat_Remind_Tip);
    public const string OnAppEnterForeground = nameof(OnAppEnterForeground);
    public const string OnSendGMEmaliSuccess = nameof(OnSendGMEmaliSuccess); // sic
    public const string OnRemoveGroup = nameof(OnRemoveGroup);
    public const string ShowOrHideMainUI = nameof(ShowOrHideMainUI);
    public const string UpdateUnionBuildingPos = nameof(UpdateUnionBuildingPos);
    public const string UpdateMainUIViewState = nameof(UpdateMainUIViewState);
    public const string UpdateMapUnionFlag = nameof(UpdateMapUnionFlag);
    public const string UpdateDecomposeData = nameof(UpdateDecomposeData);
    public const string ShowUpdateUIProgress = nameof(ShowUpdateUIProgress);
    public const string PhyModelDie = nameof(PhyModelDie);
    public const string PhyWin = nameof(PhyWin);
    public const string PhyLose = nameof(PhyLose);
    public const string ReInitPaySDK = nameof(ReInitPaySDK);
    /// <summary>
    /// nameof refers to this constant itself, so methods called ShowUI elsewhere can be renamed
    /// without changing the event.
    /// </summary>
    public const string ShowUI = nameof(ShowUI);
    public const string RefreshMainUI = nameof(RefreshMainUI);
    public const string CloseUI = nameof(CloseUI);
    public const string ChangeGeniusName = nameof(ChangeGeniusName);
    public const string FindResGrid = nameof(FindResGrid);
    public const string UpdateChatChannelShow = nameof(UpdateChatChannelShow);
    public const string UpdateCrossWarUI = nameof(UpdateCrossWarUI);
    public const string UpdateUnionBattleUI = nameof(UpdateUnionBattleUI);
    public const string Update_Hero_Talent_UI = nameof(Update_Hero_Talent_UI);
    public const string Cal_Energy_Event = nameof(Cal_Energy_Event);
    public const string Update_Email_Bind = nameof(Update_Email_Bind);
    public const string Update_Auto_Mass_State = nameof(Update_Auto_Mass_State);
    public const string WorldMapScrolleBig = nameof(WorldMapScrolleBig); // sic
    public const string Update_Purchase_Event = nameof(Update_Purchase_Event);
    /// <summary>
    /// The exception among these names: its string is lower case and differs from the identifier,
    /// so turning it into nameof would change the value.
    /// </summary>
    public const string Item_List_Type = "item_list_type";
    public const string Fire1116Notification = nameof(Fire1116Notification);
    public const string SOCKET_LOGIN_SUCCESS = nameof(SOCKET_LOGIN_SUCCESS);
    public const string Update_Union_Building_Event = nameof(Update_Union_Building_Event);
}
