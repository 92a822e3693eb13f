namespace Crownmere;

/// <remarks>Writing to the lord: a talk that has begun goes on, be it among the kept mails or the others.</remarks>
public sealed partial class UIViewLordInfo
{
    const string Letter = "UIReadPersonEmail";
    const int Kept = 7, Personal = 1;

    void WriteMail()
    {
        var lord = LordData;
        Mails.GetMailTypeAllData(Kept, kept =>
        {
            if (IsActive() && !ReadPersonEmail(lord.GetString("uidk"), kept, Kept))
                Mails.GetMailTypeAllData(Personal, own =>
                {
                    if (!ReadPersonEmail(lord.GetString("uidk"), own, Personal))
                        Doors.Open(Letter, "", null, JsonTree.Create("uidk", lord["uidk"], "name", lord["name"], "gshortname", lord["gshortname"]), Personal);
                }, false);
        }, false);
    }

    /// <summary>Opens the talk with a lord if there is one in a list of mails.</summary>
    static bool ReadPersonEmail(string user_uidk, JsonTree us, int mailType)
    {
        var (id, _) = us.FirstOrDefault(mail => mail.Value is JsonTree letter && letter.GetInt("tp") == Personal
            && (letter.GetString("sender") == user_uidk || letter.GetString("receiver") == user_uidk));
        if (id is null)
            return false;
        Mails.ReadMail(mailType, id, static letter =>
        {
            if (letter.GetInt("tp") == Personal)
                Doors.Open(Letter, "", letter, null, Personal);
        });
        return true;
    }
}
