namespace Crownmere;

/// <summary>The categories that a player sees, and what counts the unread mails of each.</summary>
public static class MailCategories
{
    public static IReadOnlyDictionary<EnumEmailType, MAIL_RED_TYPE> Counts { get; } = new Dictionary<EnumEmailType, MAIL_RED_TYPE>
    {
        [EnumEmailType.SystemEmail] = MAIL_RED_TYPE.SYSTEM_MAIL, [EnumEmailType.OwnEmail] = MAIL_RED_TYPE.PERSONAL_MAIL,
        [EnumEmailType.BattleEmail] = MAIL_RED_TYPE.BATTLE_MAIL, [EnumEmailType.CollectEmail] = MAIL_RED_TYPE.COLLECT_MAIL,
        [EnumEmailType.UnionEmail] = MAIL_RED_TYPE.UNION_MAIL, [EnumEmailType.UnionBattleEmail] = MAIL_RED_TYPE.UnionBattleEmail,
    };
}
