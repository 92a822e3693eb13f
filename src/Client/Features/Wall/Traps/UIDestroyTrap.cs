namespace Crownmere;

/// <summary>Tears down traps, whole or damaged ones, to make room for others.</summary>
public sealed class UIDestroyTrap : Dismissal
{
    /// <summary>The number that stands for damaged traps; any other means whole ones.</summary>
    public const int Damaged = 2;

    string Trap => viewData!.GetString("trap_id");

    bool AreDamaged => viewData!.GetInt("type") == Damaged;

    protected override string Place => $"wall_data.traps_list.{Trap}.{(AreDamaged ? "hurt" : "sum")}";

    public static void Show(string trap_id, int type) =>
        UIMgr.instance.ShowUI("DestroyTrapUI", JsonTree.Create("trap_id", trap_id, "type", type));

    public override void OnStart()
    {
        base.OnStart();
        Wire("DestroyTrapBtn", "guild_inputNumber", "trap_destroy_ask", TearDown);
    }

    public override void OnShow(XEvent e) => Begin(Trap);

    void TearDown(int count)
    {
        if (AreDamaged)
            City.DelRepairTraps(count, Trap, _ => End());
        else
            City.DelTraps(count, Trap, _ => End());
    }

    void End()
    {
        CloseUI();
        UIMgr.instance.OnEvent("CityDefenseWallUI", "UpdateUI");
    }
}
