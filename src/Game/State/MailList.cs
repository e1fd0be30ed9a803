using Brambello.Game.State.Records;

namespace Brambello.Game.State;

/// <summary>The player's mail as the server last told it. A mail that isn't there reads as an empty one, whose id is 0.</summary>
public sealed class MailList(CachingManager store)
{
    public List<Mail> GetMailList() => store.GameCache.mailCache.mails;

    public void SetMailList(List<Mail>? mails)
    {
        if (mails.IsNullOrEmpty()) GetMailList().Clear();
        else store.GameCache.mailCache.mails = mails;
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
