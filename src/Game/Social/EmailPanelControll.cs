using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Ui;

namespace Velmor.Social;

/// <summary>The player's letters on the left, the open one on the right.</summary>
public sealed class EmailPanelControll : Panel
{
    private readonly Column _rows = new() { Gap = 6 };
    private readonly Overlay _letter = new() { Grow = 1 };
    private readonly Button _delete = new(Vars.read_lok("mail_delete"), ButtonKind.Destroy) { Name = "Delete mail", MinHeight = 42, FontSize = 15 };
    private readonly Button _selectAll = new(Vars.read_lok("mail_all"), ButtonKind.Quiet) { Name = "Select all", MinHeight = 42, FontSize = 15 };
    private readonly HashSet<long> _selected = [];
    private bool _isUnreadOnly;
    private long _open;

    public EmailPanelControll() : base(Vars.read_lok("mail_title"))
    {
        (Width, Height) = (900, 600);
        _delete.Clicked = CheckDelete;
        _selectAll.Clicked = SelectAll;
        Add(new Row
        {
            Grow = 1,
            Gap = 16,
            Children =
            {
                new Column
                {
                    Width = 410,
                    AlignY = Align.Stretch,
                    Children =
                    {
                        new Toggle(Vars.read_lok("mail_unread")) { Name = "Unread", Changed = ShowUnread },
                        new ScrollView { Children = { _rows } },
                        new Row
                        {
                            Children =
                            {
                                _selectAll,
                                new Spacer(),
                                _delete,
                            },
                        },
                    },
                },
                new Box { Grow = 1, AlignY = Align.Stretch, Padding = 24, Children = { _letter } },
            },
        });
        Add(new MailListener(CreateEmailStruct));
    }

    private IEnumerable<KeyValuePair<long, EmailContentData>> Listed =>
        MailStore.Mail.Where(letter => !_isUnreadOnly || letter.Value.readed == 0 || letter.Key == _open);

    private void CreateEmailStruct()
    {
        // Only what shows can be thrown away.
        _selected.IntersectWith(Listed.Select(static letter => letter.Key));
        _rows.DestroyChildren();
        foreach (var (id, letter) in Listed)
            _rows.Add(new EmBtnLogic(id, letter, id == _open, _selected.Contains(id)) { Clicked = () => SelectEobj(id), Ticked = () => Tick(id) });
        if (!Listed.Any())
            _rows.Add(new Label(Vars.read_lok("mail_none"), Theme.Body with { Size = 16 })
            {
                Wraps = true,
                TextAlign = Align.Center,
                Margin = (20, 60, 20, 0),
            });
        _delete.Enabled = _selected.Count > 0;
        _selectAll.Enabled = Listed.Any();
        if (!MailStore.All.ContainsKey(_open))
            ShowNothing();
    }

    private void SelectEobj(long id)
    {
        _open = id;
        _selected.Clear();
        _selected.Add(id);
        MailStore.Change(id, static letter => letter.readed = 1);
        ShowLetter(id);
    }

    private void ShowLetter(long id)
    {
        _letter.DestroyChildren();
        var letter = MailStore.All[id];
        _letter.Add(new EmailBody(letter) { AlignY = Align.Stretch, Accepted = () => FriendConfirmation(id, letter).LogFailure() });
        _letter.FadeTo(1, 0.15f);
    }

    private void ShowNothing()
    {
        _open = 0;
        _letter.DestroyChildren();
        _letter.Add(new Icon("mail", 110) { AlignX = Align.Center, AlignY = Align.Center, Opacity = 0.35f });
    }

    private async Task FriendConfirmation(long id, EmailContentData letter)
    {
        var invitation = InvitesData.Of(letter.data);
        if (await FriendRequestControll.AddFriend(invitation.UserId, invitation.friend_id, isFirst: false) != photonResponse.OK)
        {
            Notices.Show(Vars.read_lok("txtReportMessageWrong"));
            return;
        }
        MailStore.Change(id, answered =>
        {
            answered.notification = new() { title = Vars.read_lok("emailtitletext_05"), body = invitation.user_name + Vars.read_lok("emailcontent_05") };
            answered.data["type"] = "info";
        });
        if (this.Exists() && _open == id)
            ShowLetter(id);
    }

    private void ShowUnread(bool isOn)
    {
        _isUnreadOnly = isOn;
        CreateEmailStruct();
    }

    private void Tick(long id)
    {
        if (!_selected.Remove(id))
            _selected.Add(id);
        CreateEmailStruct();
    }

    private void SelectAll()
    {
        long[] all = [.. Listed.Select(static letter => letter.Key)];
        if (_selected.IsSupersetOf(all))
            _selected.Clear();
        else
            _selected.UnionWith(all);
        CreateEmailStruct();
    }

    private void CheckDelete()
    {
        if (_selected.Count > 0)
            UIController.uic!.ConfirmationPanelOn(string.Format(Vars.read_lok("mail_delete_ask"), _selected.Count),
                () => MailStore.Remove([.. _selected]), new(Vars.read_lok("mail_delete"), "mail"));
    }
}
