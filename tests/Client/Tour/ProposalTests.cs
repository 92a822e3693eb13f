/*
 * Checks what the game proposes when the player leaves the choice to it. Places maps a description
 * to a function that stages the lord's state, opens the screen or sends the request, and returns
 * the outcome as a short text. The theory at the end runs one of them per row and compares that
 * text with the expected one. State has to be staged before the screen opens, since the proposal
 * is read from what the screen shows then or from what the server has done.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>
/// Wherever the game chooses for the player, it takes the least precious that suffices: nothing that is wanted elsewhere, and no more than
/// is needed. Each place is staged with a precious way and a plain one.
/// </summary>
public sealed class ProposalTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Ids of two kinds of soldiers. Where both are stationed and either would do, the Plain ones
    /// are expected to go.
    /// </summary>
    const string Plain = "S1", Best = "S26";

    /// <summary>What the game chooses in each place, in words.</summary>
    Dictionary<string, Func<string>> Places => new()
    {
        ["gatherers"] = () =>
        {
            // Each kind alone covers the 4000 to be gathered, so a mixed army or one of S26 would
            // be a wrong choice.
            Station((Plain, 5000), (Best, 5000));
            GoHome();
            UISelectArmyToMarch.ShowCollection(Beside, 4000, "W");
            Settle();
            Tap("SelectSoldier");
            return Marching;
        },
        ["leaders of gatherers"] = () =>
        {
            // H1 is put into a formation and H2 is made the lord's head. The expected "True False
            // False" means that somebody is chosen, but neither of these two; the first word rules
            // out an empty choice.
            Change(static state => state.SetSubJsonTree("formation.7.order", JsonTree.Create("H1", "1")));
            Given(static state => state.SetString("lord.head", "H2"));
            Do(City.WallView);
            UISelectHeroToPlay.Show(MARCH_TP.MARCH_TP_COLLECT, null, static _ => { });
            Step();
            var leaders = Screens.GetUI("SelectHeroToPlayUI")!.GetWidget<XList>("heroes").Where(static hero =>
                hero.gameObject.GetElement("Select").ActiveSelf).Select(static hero => hero.gameObject.Name).ToList();
            return $"{leaders.Count > 0} {leaders.Contains("H1")} {leaders.Contains("H2")}";
        },
        ["soldiers whose hero stays at home"] = () =>
        {
            Station((Plain, 50_000), (Best, 50_000));
            GoHome();
            UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_OCCUPY, Beside, heroes: Heroes.GetBestLeaders());
            Settle();
            // Asks for more than there can be, to fill up with Plain soldiers by hand. The taps
            // then change the heroes, after which no Best soldiers may have slipped in.
            Amounts.Single(static amount => amount.Soldier == Plain).Number.SetNum(int.MaxValue);
            Tap("HeroList/0");
            Tap("SelectList/0");
            Tap("SureBtn");
            return Marching;
        },
        ["hunters when others are out"] = () =>
        {
            // Notes H1 as already out hunting on the server. The limit shown must still be that of
            // a full set of heroes: the march limit times the soldiers per hero.
            Server.InTurn(() => Server.Players.Take(TheLord).Notes["hunters"] = new List<string> { "H1" });
            GoIntoTheWorld();
            // First throws if the map holds no such cell, so a missing target isn't mistaken for a
            // wrong choice.
            UIWorldMonster.Show(WorldMap.mapGridList.Values.First(static cell => cell.GetInt("tp") == (int)MAP_TP.NPC
                && cell.GetInt("lv") == 1 && cell.GetString("info.id") != "11"));
            Settle();
            Tap("Hunting");
            return $"{Text("soldierLimitLbl") == $"/{City.GetHeroMarchLimit() * Tables["tolvar_rule"].GetInt("heros_soldiers")}"}";
        },
        ["armies that gather by themselves"] = () =>
        {
            Station((Plain, 100_000), (Best, 5000));
            Do(static cb => Gathering.ReqUseCollectItem("AUTO_GATHER1", cb));
            Wait(2);
            // Of 100,000 Plain soldiers more than 80,000 must still be at home, so the armies took
            // less than a fifth of them.
            return $"{Truth.GetInt($"soldier_list.{Plain}.curnum") > 80_000}";
        },
        ["time for them"] = () =>
        {
            // The bag holds exactly one, and the expected "0" shows that it was spent by the taps.
            Given(static state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create("AUTO_GATHER2", 1)));
            GoHome();
            UIAutoCollect.Show();
            Settle();
            Tap("collectBtn");
            Tap("ResetBtn");
            return $"{Bag.GetItemCount("AUTO_GATHER2")}";
        },
        ["the bag when the last one is used"] = () =>
        {
            // One each of two items. After RW1 is used up the button must be inactive, so that a
            // second tap doesn't use the RG5 beside it.
            Given(static state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create("RW1", 1, "RG5", 1)));
            Do(static _ => UIPacket.ShowUI(enPackType.Resource));
            Tap("tip_useBtn");
            return $"{Bag.GetItemCount("RW1")} {Screens.GetUI("PacketUI")!.GetElement("tip_useBtn").Active}";
        },
        ["the price of a marriage"] = () =>
        {
            // With one BOUQUET in the bag, that is what the choice must stand on.
            Give("BOUQUET", 1);
            UISelectMarriageItem.Show("", JsonTree.Create("OffspringType", "Knight_1", "OffspringName", "Ada"));
            Step();
            return Screens.GetUI("SelectMarriageItemUI")!.GetWidget<PriceChoice>("itemToggle").Item;
        },
        ["what a hero's weapon learns from"] = () =>
        {
            Given(static state =>
            {
                // Empties the bag first, so that nothing but the gear given below can be used;
                // giving it earlier would lose it here.
                state.SetSubJsonTree("bagView", JsonTree.Create("item_list", new JsonTree(), "hero_equip_new", new JsonTree()));
                state.SetSubJsonTree("heroView.had.H1.military.pos_1", JsonTree.Create("id", "GEAR11_1", "exp", 0));
            });
            Give("M", 10_000);
            Give("GEAR11_1", 200);
            Give("GEAR11_2", 1);
            UIEnhanceEquip.Show("H1", 1);
            Step();
            Tap("AutoBtn");
            Tap("ChangeBtn");
            // "True 1" means that some of the 200 common pieces were used and the single GEAR11_2
            // was spared.
            return $"{Bag.GetHeroEquip("GEAR11_1")!.GetInt("num") < 200} {Bag.GetHeroEquip("GEAR11_2")!.GetInt("num")}";
        },
        ["whom to let go"] = () =>
        {
            Station((Plain, 5000));
            Given(static state => state.SetInt("wall_data.traps_list.T2.sum", 80));
            UIDeleteSoldier.Show(Plain, 0, null);
            UIDestroyTrap.Show("T2", 1);
            Step();
            // Both bars must begin at 1, although 5000 soldiers and 80 traps are there to lose.
            return string.Join(' ', ((string[])["DeleteSoldierUI", "DestroyTrapUI"]).Select(static screen =>
                Screens.GetUI(screen)!.GetWidget<XNumSelectProcessBar>("NumSelectBar").curNum));
        },
        ["whom to heal"] = () =>
        {
            // All 90 of both kinds are hurt and the goods are scarce. The expected outcome is that
            // some S26 but not all are being healed, and not all S1 either.
            Given(static state =>
            {
                state.SetSubJsonTree("soldier_list", new());
                foreach (var id in (string[])[Plain, Best])
                    state.SetSubJsonTree("soldier_list." + id, JsonTree.Create("soldier_id", id, "sum", 90, "hurt", 90));
                foreach (var good in PurseRules.Goods)
                    state.SetInt("user_info.score." + good, 3000);
            });
            Do(static _ => UIHospitalCureSoldier.Show(City.GetBuildIduById("B17")));
            Tap("TrainingBtn");
            return $"{Truth.GetInt($"soldier_list.{Best}.cnum") is > 0 and < 90} {Truth.GetInt($"soldier_list.{Plain}.cnum") < 90}";
        },
        ["whom to heal in the field"] = () =>
        {
            Station((Plain, 9000), (Best, 9000));
            Server.Console.Run("battle 6");
            // The fallen are added after the battle has been started, 9000 of each kind, so both
            // rows of the hospital have something to choose.
            foreach (var id in (string[])[Plain, Best])
                Server.Console.Run($"fall {id} 9000");
            GoHome();
            Tap("WAR_HOSPITAL");
            var chosen = Screens.GetUI("FieldHospitalUI")!.GetComponentsInChildren<SoldierChoice>().Select(static row => row.Chosen).ToList();
            // The first row must take a part of its 9000, the second fewer than 100.
            return $"{chosen[0] is > 0 and < 9000} {chosen[1] < 100}";
        },
        ["soulstones to take apart"] = () =>
        {
            Given(static state =>
            {
                // 40 soulstones of a hero whom the lord has. The expected "1/40" means that one is
                // proposed, not the whole stock.
                state.SetSubJsonTree("bagView.item_list", JsonTree.Create("H1S", 40));
                state.SetInt("heroView.had.H1.quality", 1);
            });
            UIDecomposeShop.Show();
            Step();
            Tap("ContainerItems/view/rows/0");
            return Text("num");
        },
        ["essences for the alchemist"] = () =>
        {
            // The slots are emptied so that they are filled anew. One ESSENCE5 and nine ESSENCE1
            // are expected to give "ESSENCE5 ESSENCE1 ESSENCE1": the single strong one first, then
            // the plentiful.
            Given(static state =>
            {
                state.SetSubJsonTree("alchemy_data", new());
                state.SetSubJsonTree("bagView.item_list", JsonTree.Create("ESSENCE1", 9, "ESSENCE5", 1));
            });
            Do(City.GetAlchemyView);
            return string.Join(' ', City.GetAlchemyData().Rows.Select(static slot => slot.Row.GetString("id")));
        },
        ["gifts for the ancient realm"] = () =>
        {
            // S is plentiful at 900,000 against 30,000 of the others, so the button's icon must be
            // that of S.
            Given(static state =>
            {
                foreach (var good in PurseRules.Goods)
                    state.SetInt("user_info.score." + good, good == "S" ? 900_000 : 30_000);
            });
            Server.Console.Run("rebuild 1");
            Server.Console.Run("join 90");
            Wait(2);
            UIAncientKingdomRebuild.ShowUI();
            Settle();
            return Screens.GetUI("AncientKingdomRebuild")!.GetWidget<Sprite>("btn_build/icon").SpriteName;
        },
        ["a team that fights on by itself"] = () =>
        {
            GoHome();
            // Only H1 is handed over, yet the team must count five, so the game has to fill the
            // other places.
            Campaign.ShowTeam(JsonTree.Create("H1", 2), Campaign.GetLatestLevel(), isAuto: true);
            Step();
            return $"{UIDupTeam.GetTeamIds().Count}";
        },
    };

    /// <summary>
    /// A cell four steps from the castle in both directions, worked out from the lord's position at
    /// each call.
    /// </summary>
    static JsonTree Beside => JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4);

    /// <summary>
    /// Reads the open march screen at the time it is enumerated, so a query made after a tap sees
    /// the new numbers.
    /// </summary>
    static IEnumerable<(string Soldier, XNumSelectProcessBar Number)> Amounts =>
        Screens.GetUI("SelectArmyToMarchUI")!.GetWidget<XList>("list")
            .Select(static row => (row.gameObject.Name, row.gameObject.GetWidget<XNumSelectProcessBar>("amount")));

    /// <summary>
    /// The soldiers with a number above zero, in the order of the list. A mixed army gives two ids
    /// and so can't equal Plain.
    /// </summary>
    static string Marching =>
        string.Join(' ', Amounts.Where(static amount => amount.Number.curNum > 0).Select(static amount => amount.Soldier));

    /// <summary>
    /// Places builds its dictionary anew for each case, but only the function picked by name is
    /// run. A name that isn't in it throws.
    /// </summary>
    [Theory]
    [InlineData("gatherers", Plain)]
    [InlineData("leaders of gatherers", "True False False")]
    [InlineData("soldiers whose hero stays at home", Plain)]
    [InlineData("hunters when others are out", "True")]
    [InlineData("armies that gather by themselves", "True")]
    [InlineData("time for them", "0")]
    [InlineData("the bag when the last one is used", "0 False")]
    [InlineData("the price of a marriage", "BOUQUET")]
    [InlineData("what a hero's weapon learns from", "True 1")]
    [InlineData("whom to let go", "1 1")]
    [InlineData("whom to heal", "True True")]
    [InlineData("whom to heal in the field", "True True")]
    [InlineData("soulstones to take apart", "1/40")]
    [InlineData("essences for the alchemist", "ESSENCE5 ESSENCE1 ESSENCE1")]
    [InlineData("gifts for the ancient realm", "S")]
    [InlineData("a team that fights on by itself", "5")]
    public void The_game_chooses_as_the_player_would(string place, string choice) => Assert.Equal(choice, Places[place]());

    /// <summary>
    /// Replaces the whole list, so soldiers that aren't named here are gone. All are at home and
    /// healthy: curnum equals sum, with nobody hurt or being healed.
    /// </summary>
    void Station(params (string Id, int Count)[] soldiers) => Given(state =>
    {
        var all = new JsonTree();
        foreach (var (id, count) in soldiers)
            all[id] = JsonTree.Create("soldier_id", id, "sum", count, "curnum", count, "hurt", 0, "cnum", 0);
        state.SetSubJsonTree("soldier_list", all);
    });
}
