namespace Crownmere;

/// <remarks>Which emoji the player likes best.</remarks>
public sealed partial class ChatController
{
    public const int EMOJI_NUM = 104;

    const string Uses = "bq_save_string";

    JsonTree? m_uses;

    /// <summary>How often the player has used each emoji, by its number.</summary>
    JsonTree jt_bq_use_count => m_uses ??= JsonTree.Parse(PlayerPrefs.GetString(Uses)) ?? new();

    public void UseBiaoQing(string id)
    {
        jt_bq_use_count.AddInt(id, 1);
        PlayerPrefs.SetString(Uses, jt_bq_use_count.ToString());
    }

    /// <summary>The numbers of all emoji, the favourites first.</summary>
    public List<string> GetBiaoQingUseList() => [.. Enumerable.Range(1, EMOJI_NUM)
        .Select(static number => number.ToString()).OrderByDescending(id => jt_bq_use_count.GetInt(id))];
}
