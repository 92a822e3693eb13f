namespace Crownmere;

/// <summary>Gives something a new name: the lord, his city, the alliance, or what another feature adds to <see cref="Namings"/>.</summary>
public sealed class UIStrongestUnionChangeName : XUI
{
    /// <summary>What can be named, and how.</summary>
    /// <param name="Limit">The row of "text_length" with the most letters.</param>
    /// <param name="Hint">The text key of what is allowed.</param>
    /// <param name="Present">What the field holds at first.</param>
    /// <param name="Save">Sends the name, and calls back when it is taken.</param>
    public sealed record Naming(string Limit, string Hint, Func<JsonTree, string> Present, Action<string, UIEventCallback> Save)
    {
        /// <summary>Asks the server about a name that is being typed; none for texts that need no approval.</summary>
        public Action<string, UIEventCallback>? Check { get; init; }

        public bool MayBeShort { get; init; }

        /// <summary>What the field holds at first is only a proposal. Otherwise saving it changes nothing, and costs nothing.</summary>
        public bool IsProposed { get; init; }

        /// <summary>The text key of the title, in place of the item's name.</summary>
        public string Title { get; init; } = "";

        /// <summary>The text key of one more line below the field.</summary>
        public string Tip { get; init; } = "";

        /// <summary>What the player reads when it is done.</summary>
        public string Done { get; init; } = "RoleName_tips6";
    }

    const string Name = "StrongestUnionChangeNameUI", LordName = "changeName";

    readonly NameCheck m_check;
    string type = "";
    Naming? m_naming;

    /// <summary>By the type that the screen is opened with.</summary>
    internal static Dictionary<string, Naming> Namings { get; } = new()
    {
        ["1"] = new("union_short_name", "clan_function_85", static _ => Player.GetString("group.g_s_name"), SaveAllianceName("1"))
        {
            Check = static (name, cb) => Alliance.CheckShortName(name, cb),
        },
        ["2"] = new("union_name", "clan_function_81", static _ => Player.GetString("group.g_name"), SaveAllianceName("2"))
        {
            Check = static (name, cb) => Alliance.CheckName(name, cb),
        },
        [LordName] = new("player_name", "lord_information_6", static _ => Lord.lordName, static (name, cb) => City.ChangeLordName(name, cb))
        {
            Check = static (name, cb) => City.CheckPlayerName(name, cb),
        },
        ["changeNickName"] = new("player_name", "lord_information_8", static _ => Lord.lordNickName,
            static (name, cb) => City.ChangeLordNickName(name, cb))
        {
            Check = static (name, cb) => City.CheckLordName(name, cb), MayBeShort = true,
        },
        ["autograph"] = new("personal_signature", "lord_information_175", static param => param.GetString("signature"),
            static (text, cb) => WorldMap.SetPersonalSignature(text, cb))
        {
            MayBeShort = true, Title = "personal_signature", Done = "",
        },
    };

    public UIStrongestUnionChangeName()
    {
        m_modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_check = new(this, "checkLbl");
    }

    TextInput Field => xWidget<TextInput>("InputeContentBg");

    /// <summary>The diamonds that buy the missing item. A task leads here past the dialog that names them.</summary>
    int Price => viewData!.GetString("itemId") is { Length: > 0 } item && Bag.GetItemCount(item) < 1
        ? ZemItemController.GetItemPrice(item) : 0;

    /// <param name="type">What is named, see <see cref="Namings"/>.</param>
    /// <param name="itemId">The item that pays for it, whose name is the title.</param>
    /// <param name="param">What else the naming needs.</param>
    public static void Show(string type, string itemId, JsonTree? param = null) =>
        Open(JsonTree.Create("type", type, "itemId", itemId, "param", param));

    /// <summary>Opens the page for a name that only one place gives.</summary>
    public static void Show(Naming naming) => Open(JsonTree.Create("naming", naming));

    public override void OnStart()
    {
        xButton("SaveBtn").SetListener(_ => Save());
        Field.OnChange.Add(OnInpute);
        Field.OnSubmit.Add(Save);
    }

    public override void OnShow(XEvent e)
    {
        type = e.ps.GetString("type");
        m_naming = e.ps.GetObject("naming") as Naming ?? Namings[type];
        var naming = m_naming;
        xLabel("title").SetTextKey(naming.Title == ""
            ? ZemItemController.GetItemCfg(e.ps.GetString("itemId"))?.GetString("name")
            : naming.Title);
        xLabel("InputeLimit").SetTextKey(naming.Hint);
        xLabel("TipsLabel").SetTextKey(naming.Tip);
        Field.SetInputCharacterLimitByCfg(naming.Limit);
        Field.Value = naming.Present(e.ps.GetTree("param"));
        OnInpute();
        Field.Select();
        // For the growth task it is enough to have seen how names are changed.
        if (type == LordName)
            Tasks.SetGrowthTask(TASK_SUB_TYPE.Change_Name);
    }

    protected internal override void OnRefused() => m_check.AskAgain();

    /// <summary>Whoever comes from a dialog with the price has agreed to it there.</summary>
    static void Open(JsonTree about)
    {
        about["agreed"] = Agreement.Present;
        UIMgr.instance.ShowUI(Name, about);
    }

    void OnInpute()
    {
        if (m_naming is not { } naming)
            return;
        xLabel("InputeTip").SetText(Localization.Get("lord_information_3", Field.CharacterLimit - Field.Value.Length));
        if (naming.Check is { } check)
            m_check.Ask(Field, check, naming.MayBeShort);
        else
            m_check.Hide();
    }

    void Save()
    {
        var (name, naming) = (Markup.Strip(Field.Value).Trim(), m_naming!);
        if (name.Length < NameRules.Shortest && !naming.MayBeShort)
            UIMgr.instance.ShowMessage("RoleName_tips1");
        else if (!naming.IsProposed && name == naming.Present(viewData!.GetTree("param")))
            CloseUI();
        else if (viewData!["agreed"] is Action<Action> agreed)
            agreed(Send);
        else
            Shop.UseDiamond(Price, Send);

        void Send() => naming.Save(name, WhileOpen(_ =>
        {
            CloseUI();
            if (naming.Done != "")
                UIMgr.instance.ShowMessage(naming.Done);
        }));
    }

    static Action<string, UIEventCallback> SaveAllianceName(string type) => (name, cb) => Alliance.ChangeUnionName(type, name, info =>
    {
        UIMgr.instance.OnEvent(UIStrongestUnion.Name, "UpdataMessageInfo", new JsonTree());
        cb(info);
    });
}
