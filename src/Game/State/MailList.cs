using Brambello.Game.State.Records;

namespace Brambello.Game.State;

/// <summary>The player's mail as the server last told it. A mail that isn't there reads as an empty one, whose id is 0.</summary>
public sealed class MailList(CachingManager store)
{
    /// <summary>The connection on which each mail was paid in this run.</summary>
    private readonly Dictionary<long, string> paidOn = [];

    private List<long> Paid => store.GameCache.mailCache.paid;

    public List<Mail> GetMailList() => store.GameCache.mailCache.mails;

    public void SetMailList(List<Mail>? mails)
    {
        if (mails.IsNullOrEmpty()) GetMailList().Clear();
        else store.GameCache.mailCache.mails = mails;
    }

    /// <summary>Takes the server's list without the mails that were paid already: it offers those until it has heard that their goods are safe.</summary>
    public void TakeServerList(List<Mail> mails, string connection)
    {
        // On the connection that opened a mail, the server hides it whether it has heard or not.
        Paid.RemoveAll(id => paidOn.GetValueOrDefault(id) != connection && !mails.Exists(mail => mail.id == id));
        SetMailList(mails.FindAll(mail => !Paid.Contains(mail.id)));
    }

    /// <summary>False when the player has had this mail's goods.</summary>
    public bool MarkPaid(long mailId, string connection)
    {
        paidOn[mailId] = connection;
        if (Paid.Contains(mailId)) return false;
        Paid.Add(mailId);
        return true;
    }

    public void AddMail(Mail mail) => GetMailList().Add(mail);

    public void RemoveMail(long mailId)
    {
        int position = GetMailList().FindIndex(mail => mail.id == mailId);
        if (position >= 0) GetMailList().RemoveAt(position);
    }

    public Mail GetMail(int position) => GetMailList().ElementAtOrDefault(position);

    public Mail GetMailFindIndex(long mailId) => GetMailList().Find(mail => mail.id == mailId);
}
