using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>
/// Reads the names that the game's code and tables have for their icons. They say in Chinese, written in Latin letters, what is
/// on the picture: "btn_zhanzhengkuangre" is a button with the fever of war. The longest word that is known decides.
/// </summary>
sealed class NameArt : IRecipes
{
    /// <summary>Words for one thing, its glyph, what it is made of as a pin, and its button's colour.</summary>
    static readonly (string Words, K Glyph, Finish Finish, string Button)[] s_things =
    [
        // War.
        ("zhanzheng duizhan duijue tiaozhan zhengduo jingji dazuozhan fight pk battle", K.SwordCross, Finish.Steel, "crimson"),
        ("gongji wuligongji wuli bubing atk", K.Sword, Finish.Steel, "crimson"), ("damage dmg", K.SwordCross, Finish.Steel, "crimson"),
        ("gongbing gong", K.BowArrow, Finish.Wood, "crimson"),
        ("qiangbing", K.Spear, Finish.Wood, "crimson"), ("qibing xingjun march", K.Horse, Finish.Leather, "crimson"),
        ("mofabing fashibing mofa fashu fashugongji magic", K.MagicStaff, Finish.Magic, "violet"),
        ("fangyu fangyuli chengqiangfangyu def", K.Shield, Finish.Water, "sky"), ("mofafangyuli", K.ShieldStar, Finish.Magic, "violet"),
        ("chengfang chengqiang", K.Wall, Finish.Stone, "sky"),
        ("zhanli combat_power", K.SwordCross, Finish.Copper, "crimson"),
        ("juntuangongjili strength", K.ArmFlex, Finish.Copper, "crimson"),
        ("juntuan zengyuanjuntuan", K.AccountGroup, Finish.Jade, "teal"), ("zengyuan", K.ShieldPlus, Finish.Jade, "teal"),
        ("zhanzhengkuangre kuangre fanatical", K.Fire, Finish.Blood, "crimson"),
        ("kuaguo kuaguozhan", K.EarthArrowRight, Finish.Water, "crimson"),
        ("shadi siwang yisiwang panjun dijun dijunlaixi emo", K.Skull, Finish.Paper, "crimson"),
        ("chuzhan", K.FlagVariant, Finish.Blood, "crimson"),
        ("jianyu qiujin jianyuqiujin", K.Handcuffs, Finish.Steel, "iron"), ("zhencha zhenchajiejin", K.Binoculars, Finish.Copper, "sky"),
        ("yujing liaowangta liaowantayujing jingbao", K.AlarmLight, Finish.Blood, "crimson"),
        ("canyujijie jijie mass", K.FlagTriangle, Finish.Blood, "crimson"),
        ("hepingzhuangtai treaty", K.Bird, Finish.Cream, "leaf"), ("zhenxing buzhen biandui", K.ChessPawn, Finish.Steel, "crimson"),
        ("shibing zhaomushibing soldier", K.ShieldAccount, Finish.Steel, "crimson"),
        ("cangbingdong bihusuo shelter", K.ShieldHome, Finish.Leaf, "leaf"),
        ("zhuzha mengyouzhuzha", K.Tent, Finish.Cloth, "sky"), ("zhanchang arena jingjichang", K.Stadium, Finish.Stone, "crimson"),
        ("laixi emodixue heiyejianglin", K.EmoticonDevil, Finish.Blood, "crimson"),
        ("junshi junxu tezhongbudui", K.ShieldAccount, Finish.Steel, "crimson"),
        // The castle and its people.
        ("zhucheng chengbao zhuchengbao city", K.Castle, Finish.Stone, "sky"), ("jianzhu building", K.HomeCity, Finish.Stone, "sky"),
        ("jianzao jianzaoguyong jinzhichui chuizi build", K.Hammer, Finish.Steel, "sky"),
        ("cangku warehouse", K.Warehouse, Finish.Wood, "sky"),
        ("keji keyan yanfa yanfasudu technology", K.FlaskRoundBottom, Finish.Magic, "violet"),
        ("lianjin lianjindashi", K.PotSteam, Finish.Copper, "violet"),
        ("zhuangbei duanzao forge equip", K.Anvil, Finish.Steel, "sky"), ("jiuguan jiudian tavern", K.GlassMugVariant, Finish.Gold, "tile"),
        ("xunlian train", K.Sword, Finish.Steel, "crimson"), ("zhiliao cure heal", K.HeartPlus, Finish.Blood, "leaf"),
        ("shengming shengmingli hp", K.Heart, Finish.Blood, "leaf"), ("fuhuo revive", K.HeartPulse, Finish.Blood, "leaf"),
        ("lingzhu lord", K.Crown, Finish.Gold, "teal"), ("yingxiong hero", K.ShieldSword, Finish.Steel, "teal"),
        ("feizi aiqing qingren lover", K.HeartMultiple, Finish.Blood, "tile"), ("julong long dragon", K.Fire, Finish.Blood, "violet"),
        ("julongpeiyang", K.Egg, Finish.Blood, "violet"), ("yinji julongyinji seal", K.Stamper, Finish.Magic, "violet"),
        ("guowang wangguo wanghou diguo kingdom king emperor", K.Crown, Finish.Gold, "amber"),
        ("touxiang huisetouxiang head", K.Account, Finish.Stone, "iron"),
        ("bojue gongjue houjue nanjue zijue dengjijinse dengjilanse dengjizise", K.Medal, Finish.Gold, "amber"),
        ("liliang", K.ArmFlex, Finish.Copper, "crimson"), ("zhili", K.BookOpenVariant, Finish.Water, "sky"),
        ("minjie mingjie", K.RunFast, Finish.Leaf, "leaf"),
        ("zhuangban pifu skin", K.Hanger, Finish.Wood, "tile"), ("chenghao title", K.Medal, Finish.Gold, "teal"),
        // The alliance and talk.
        ("lianmeng union guild clan", K.Flag, Finish.Blood, "teal"), ("mengyou pengyou friend", K.AccountHeart, Finish.Jade, "teal"),
        ("bangzhu help wenhao question", K.HelpCircle, Finish.Water, "sky"),
        ("zidibangzhu lianmengbangzhu", K.Handshake, Finish.Jade, "violet"),
        ("waijiao", K.Handshake, Finish.Jade, "teal"), ("liaotian pindao channel chat", K.Chat, Finish.Cream, "teal"),
        ("youjian email mail", K.Email, Finish.Cream, "teal"), ("shijie shijiepindao world", K.Earth, Finish.Water, "sky"),
        ("shenqing apply zhaomu", K.AccountPlus, Finish.Jade, "teal"), ("heimingdan", K.AccountCancel, Finish.Blood, "crimson"),
        ("jiesan", K.AccountOff, Finish.Blood, "crimson"), ("lingdi", K.MapMarkerRadius, Finish.Jade, "teal"),
        ("qizhi flag", K.FlagVariant, Finish.Blood, "teal"),
        ("zaixian", K.Circle, Finish.Leaf, "leaf"), ("buzaixian", K.Circle, Finish.Stone, "iron"),
        ("yuyan language", K.Translate, Finish.Water, "sky"), ("rizhi record", K.ScriptText, Finish.Paper, "sky"),
        ("nanfuhao", K.GenderMale, Finish.Water, "sky"), ("nvfuhao", K.GenderFemale, Finish.Blood, "tile"),
        // Goods, gifts and shops.
        ("ziyuan res collect caiji caijiziyuan", K.Basket, Finish.Wood, "leaf"),
        ("kuang kuangjing kuangchan kuanggong mine", K.Pickaxe, Finish.Steel, "tile"),
        ("zuanshi diamond zuanshihaoli", K.DiamondStone, Finish.Water, "amber"), ("jinbi coin gold", K.Coins, Finish.Gold, "amber"),
        ("daijinquan ticket", K.TicketPercent, Finish.Copper, "amber"),
        ("libao haoli lihe fangsong gift mianfeilibao", K.Gift, Finish.Blood, "amber"),
        ("mianfei free", K.GiftOpen, Finish.Leaf, "leaf"), ("jiangli reward baoxiang", K.TreasureChest, Finish.Gold, "amber"),
        ("shangdian shangcheng shop store", K.Storefront, Finish.Copper, "amber"),
        ("duihuan exchange", K.SwapHorizontalBold, Finish.Leaf, "amber"),
        ("fenjie decompose", K.ArchiveArrowDown, Finish.Wood, "tile"),
        ("chongzhi xiaofei fanli licai touzi", K.HandCoin, Finish.Gold, "amber"),
        ("yueka tequan vip", K.CardAccountDetailsStar, Finish.Gold, "amber"), ("choujiang zhuanpan", K.Clover, Finish.Leaf, "amber"),
        ("xuyuan", K.StarShooting, Finish.Gold, "violet"), ("wabao", K.Shovel, Finish.Steel, "teal"),
        ("yunshu transport", K.Carriage, Finish.Wood, "teal"),
        ("jifen score vipjifen", K.StarCircle, Finish.Gold, "amber"), ("jingyan lingzhujingyanxiao exp", K.Star, Finish.Leaf, "leaf"),
        ("hunshi hero_stone xiaohunshi", K.Rhombus, Finish.Magic, "violet"), ("suipian fragment", K.Puzzle, Finish.Jade, "sky"),
        ("stamina energy tili", K.Flash, Finish.Gold, "amber"), ("water", K.Water, Finish.Water, "sky"),
        ("honor rongyu", K.Medal, Finish.Gold, "amber"),
        // Tasks, feasts and rankings.
        ("renwu task", K.ScriptText, Finish.Paper, "teal"), ("huodong activity", K.CalendarStar, Finish.Jade, "teal"),
        ("denglu login", K.CalendarCheck, Finish.Jade, "teal"),
        ("jieri zhuti festival theme tongyongzhutirukou", K.PartyPopper, Finish.Copper, "tile"),
        ("paihang rank shadipaihang", K.PodiumGold, Finish.Gold, "amber"),
        ("guanjun", K.Trophy, Finish.Gold, "amber"), ("zhanling pass", K.TicketConfirmation, Finish.Gold, "amber"),
        ("fuben dungeon", K.Gate, Finish.Stone, "crimson"),
        ("chengzhang grow", K.Sprout, Finish.Leaf, "leaf"), ("guanxing xingzuo", K.Telescope, Finish.Gold, "violet"),
        ("shilian yuanzheng", K.Compass, Finish.Copper, "teal"),
        ("shenmi shenmiaogaoji yuangu ancient", K.Pillar, Finish.Stone, "violet"), ("pintu youxi", K.Puzzle, Finish.Jade, "tile"),
        ("langman meigui", K.FlowerTulip, Finish.Blood, "tile"), ("kejizhi chongnengzhi", K.Creation, Finish.Magic, "violet"),
        ("tanxian chumoweidao maoxian", K.Compass, Finish.Copper, "teal"), ("duomiao shuangbei", K.TimerSand, Finish.Gold, "amber"),
        // What buttons and marks say.
        ("jiahao jihao add plus", K.PlusThick, Finish.Leaf, "leaf"), ("jianhao reduce", K.MinusThick, Finish.Blood, "crimson"),
        ("dui duihao tick gou ok", K.CheckBold, Finish.Leaf, "leaf"), ("guanbi close chahao", K.CloseThick, Finish.Blood, "crimson"),
        ("suo lock", K.Lock, Finish.Steel, "iron"), ("jiesuo unlock", K.LockOpenVariant, Finish.Gold, "teal"),
        ("shuaxin refresh", K.Refresh, Finish.Leaf, "leaf"),
        ("jiantou shengji upgrade up", K.ArrowUpBold, Finish.Leaf, "teal"),
        ("shengjie shengjietishi", K.ChevronDoubleUp, Finish.Gold, "amber"),
        ("youjiantou jiantou_you next", K.ArrowRightBold, Finish.Gold, "teal"),
        ("zuojiantou pre fanhui back return", K.ArrowLeftBold, Finish.Cream, "menu"),
        ("xiajiantou down hongsejiantou", K.ArrowDownBold, Finish.Blood, "crimson"), ("jiasu speed", K.FastForward, Finish.Gold, "amber"),
        ("xiangqing xiangqingtanhao tanhao info", K.InformationVariant, Finish.Water, "sky"),
        ("chakan jishichakan", K.Eye, Finish.Water, "sky"),
        ("shezhi setting", K.Cog, Finish.Steel, "menu"), ("bianji edit", K.Pencil, Finish.Wood, "sky"),
        ("hulve", K.EyeOff, Finish.Steel, "iron"),
        ("quanbu all", K.ViewGrid, Finish.Cream, "menu"), ("bofang play", K.Play, Finish.Leaf, "teal"),
        ("zanting pause", K.Pause, Finish.Cream, "menu"),
        ("xingxing daxing star", K.Star, Finish.Gold, "amber"), ("xingxingdi", K.StarOutline, Finish.Stone, "iron"),
        ("xiuxi", K.Sleep, Finish.Magic, "violet"),
        ("shijian time", K.ClockOutline, Finish.Gold, "sky"), ("buff", K.ShieldStar, Finish.Gold, "teal"),
        ("member", K.AccountMultiple, Finish.Jade, "teal"),
        ("shouhu", K.HeartBox, Finish.Blood, "tile"), ("rangwei", K.AccountSwitch, Finish.Gold, "teal"),
        ("hebing combine", K.CallMerge, Finish.Water, "sky"),
    ];

    static readonly (string Word, K Glyph, Finish Finish, string Button)[] s_words =
    [
        .. s_things.SelectMany(static thing => thing.Words.Split(' ').Select(word => (word, thing.Glyph, thing.Finish, thing.Button)))
            .OrderByDescending(static thing => thing.word.Length),
    ];

    /// <summary>"lvdi" and its like name the ground that a glyph lies on.</summary>
    static readonly (string Ground, string Button)[] s_grounds =
        [("lvdi", "leaf"), ("hongdi", "crimson"), ("zidi", "violet"), ("landi", "sky"), ("huangdi", "amber")];

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern($"[Bb]tn_(\\w+?){Emblem.States}", static match =>
        {
            var name = match.Groups[1].Value;
            if (Find(name) is not { } thing)
                return null;
            var ground = s_grounds.FirstOrDefault(ground => name.StartsWith(ground.Ground, StringComparison.Ordinal)).Button;
            return Emblem.OnButton(thing.Glyph, ground ?? thing.Button, match.Groups[2].Value);
        });
        book.AddPattern(@"(?:[Ii]con|[Ii]mage|img|tb|build_fx)_(\w+)|(\w+)_(?:icon|biao)", static match =>
            Find(match.Groups[1].Value + match.Groups[2].Value) is { } thing ? Emblem.Alone(thing.Glyph, thing.Finish) : null);
    }

    static (string Word, K Glyph, Finish Finish, string Button)? Find(string name)
    {
        var parts = name.ToLowerInvariant().Split('_');
        foreach (var thing in s_words)
        {
            // A short word would be found in many others, so it must stand alone.
            if (thing.Word.Length < 4 ? parts.Contains(thing.Word) : name.Contains(thing.Word, StringComparison.OrdinalIgnoreCase))
                return thing;
        }
        return null;
    }
}
