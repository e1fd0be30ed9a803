using Brambello.Game.State.Records;

namespace Brambello.Game.State;

/// <summary>The player's mail as the server last told it. A mail that isn't there reads as an empty one, whose id is 0.</summary>
public sealed class MailList(CachingManager store)
{
    private List<long> Paid => store.GameCache.mailCache.paid;

    public List<Mail> GetMailList() => store.GameCache.mailCache.mails;

    public void SetMailList(List<Mail>? mails)
    {
        if (mails.IsNullOrEmpty())
            GetMailList().Clear();
        else
            store.GameCache.mailCache.mails = mails;
    }

    /// <summary>Takes the server's list without the mails that were paid already: it offers those until an upload has brought their goods.</summary>
    public void TakeServerList(List<Mail> mails) => SetMailList(mails.FindAll(mail => !Paid.Contains(mail.id)));

    /// <summary>False when the player has had this mail's goods.</summary>
    public bool MarkPaid(long mailId)
    {
        if (Paid.Contains(mailId))
            return false;
        Paid.Add(mailId);
        return true;
    }

    public void AddMail(Mail mail) => GetMailList().Add(mail);

    public void RemoveMail(long mailId)
    {
        int position = GetMailList().FindIndex(mail => mail.id == mailId);
        if (position >= 0)
            GetMailList().RemoveAt(position);
    }

    public Mail GetMail(int position) => GetMailList().ElementAtOrDefault(position);

    public Mail GetMailFindIndex(long mailId) => GetMailList().Find(mail => mail.id == mailId);
}
