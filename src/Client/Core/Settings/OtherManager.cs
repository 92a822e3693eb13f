using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>The model behind the settings screens: sound channels, battle displays, frame rate and the clipboard.</summary>
public sealed partial class OtherManager
{
    public const string State_On = "ON";
    public const string State_Off = "OFF";

    public const string Voice_Background = "Voice_Background2";
    public const string Voice_Sound = "Voice_Sound2";
    public const string Voice_Building_Task = "Voice_Building_Task2";
    public const string Voice_ZhuangYuan = "Voice_ZhuangYuan2";
    public const string Voice_YuJing = "Voice_YuJing2";

    public const string AutoFps = "AutoFps";
    public const string Battle_Set_Hero_Hp = "Battle_Set_Hero_Hp";
    public const string Battle_Set_Hero_Hurt = "Battle_Set_Hero_Hurt";

    static readonly string[] s_channels = [Voice_Background, Voice_Building_Task, Voice_Sound, Voice_ZhuangYuan, Voice_YuJing];

    /// <summary>The battle displays and the events that tell a running battle of their change.</summary>
    static readonly Dictionary<string, string> s_battleEvents = new()
    {
        [Battle_Set_Hero_Hp] = "show_blood_bar",
        [Battle_Set_Hero_Hurt] = "show_battle_flow_text",
    };

    static OtherManager? s_instance;

    readonly JsonTree m_value_voice = new();
    readonly JsonTree m_value_battle = new();

    OtherManager()
    {
        foreach (var channel in s_channels)
        {
            m_value_voice.SetString(GetVoiceOnOffKey(channel), PlayerPrefs.GetString(GetVoiceOnOffKey(channel), State_On));
            m_value_voice.SetFloat(GetVoiceValueKey(channel), PlayerPrefs.GetFloat(GetVoiceValueKey(channel), 1));
        }
    }

    /// <summary>The line that was copied last, as "content" and "url": it gets its link back when the player sends it on.</summary>
    public JsonTree? s_translatObj { get; private set; }

    public static OtherManager getInstance() => s_instance ??= new();

    /// <summary>Forgets all that is not saved, so that the next use reads the stored settings again.</summary>
    public static void Reload() => s_instance = null;

    public string GetVoiceOnOffKey(string key) => "_State_" + key;

    public string GetVoiceValueKey(string key) => "_Value_" + key;

    public string GetVoiceOnOff(string key) => m_value_voice.GetString(GetVoiceOnOffKey(key), State_On)!;

    public float GetVoiceValue(string key) => m_value_voice.GetFloat(GetVoiceValueKey(key), 1);

    /// <summary>Switches a sound channel; the switch for effects goes for buildings, estates and warnings too.</summary>
    public void SetVoiceOnOff(string key, string onoff)
    {
        string[] channels = key == Voice_Sound ? [Voice_Sound, Voice_Building_Task, Voice_YuJing, Voice_ZhuangYuan] : [key];
        foreach (var channel in channels)
            m_value_voice.SetString(GetVoiceOnOffKey(channel), onoff);
    }

    public void SetVoiceValue(string key, float v) => m_value_voice.SetFloat(GetVoiceValueKey(key), v);

    public JsonTree getValue() => m_value_voice;

    public void SaveData()
    {
        foreach (var channel in s_channels)
        {
            PlayerPrefs.SetString(GetVoiceOnOffKey(channel), GetVoiceOnOff(channel));
            PlayerPrefs.SetFloat(GetVoiceValueKey(channel), GetVoiceValue(channel));
        }
    }

    /// <summary>Each lord has battle displays of his own.</summary>
    public string GetBattleOnOffKey(string key) => $"{Player.GetString("lord.uid")}_{key}";

    public void initBattleSet()
    {
        foreach (var display in s_battleEvents.Keys)
            m_value_battle.SetString(GetBattleOnOffKey(display), PlayerPrefs.GetString(GetBattleOnOffKey(display), State_On));
    }

    public string GetBattleOnOff(string key) => m_value_battle.GetString(GetBattleOnOffKey(key));

    public JsonTree GetBattleValue() => m_value_battle;

    public void SetBattleOnOff(string key, string state)
    {
        m_value_battle.SetString(GetBattleOnOffKey(key), state);
        GlobalManager.battleEventService.FireEvent(s_battleEvents[key]);
    }

    public void SaveBattleSet()
    {
        foreach (var display in s_battleEvents.Keys)
            PlayerPrefs.SetString(GetBattleOnOffKey(display), GetBattleOnOff(display));
    }

    public bool IsAutoFps() => PlayerPrefs.GetInt(AutoFps) == 1;

    public void SetAutoFps(bool isOpen)
    {
        // The rate can only be changed while the option is still on.
        if (!isOpen)
            BatteryMgr.instance.StartHighPerfMode();
        PlayerPrefs.SetInt(AutoFps, isOpen ? 1 : 0);
    }

    /// <param name="content">A text, which may be a line of the chat.</param>
    /// <param name="bbc">Its colours and its link go along.</param>
    public void SetSystemCopyContent(string content, bool bbc)
    {
        if (content == "")
            return;
        s_translatObj = bbc ? null : ChatController.GetBBCodeStruct(content);
        Keys.WriteClipboard(s_translatObj?.GetString("content") ?? content);
        UIMgr.instance.ShowMessage(Localization.Get("Invitation_tips34"));
    }

    public string GetSystemCopyContent(bool bbc) =>
        bbc ? Keys.ReadClipboard() : ChatController.GetBBCodeStruct(Keys.ReadClipboard()).GetString("content");

    public static bool IsNumeric(string value) => Number().IsMatch(value);

    public static bool IsInt(string value) => WholeNumber().IsMatch(value);

    public static bool IsUnsign(string value) => NumberWithoutSign().IsMatch(value);

    public static bool isTel(string strInput) => Telephone().IsMatch(strInput);

    [GeneratedRegex(@"^[+-]?\d*[.]?\d*$")]
    private static partial Regex Number();

    [GeneratedRegex(@"^[+-]?\d*$")]
    private static partial Regex WholeNumber();

    [GeneratedRegex(@"^\d*[.]?\d*$")]
    private static partial Regex NumberWithoutSign();

    [GeneratedRegex(@"\d{3}-\d{8}|\d{4}-\d{7}")]
    private static partial Regex Telephone();
}
