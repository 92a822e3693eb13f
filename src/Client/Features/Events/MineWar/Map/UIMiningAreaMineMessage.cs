namespace Crownmere;

/// <summary>What the great smeltery is good for.</summary>
public sealed class UIMiningAreaMineMessage : XUI
{
    /// <param name="data">The building's cell.</param>
    public static void Show(JsonTree data) =>
        Calendar.MineWarActionGetInfo(_ => UIMgr.instance.ShowUI("MiningAreaMineMessageUI", JsonTree.Create("data", data)));

    public override void OnStart() => xButton("viewAwardsBtn").SetListener(static _ => UIMiningAreaOccupyRewardSimple.Show());
}
