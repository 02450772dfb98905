using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>All faces that the player may wear.</summary>
public sealed class ChooseAvatarPanel : Panel
{
    public ChooseAvatarPanel() : base(Vars.read_lok("txtChooseAvatar"))
    {
        var faces = new Grid(4) { Gap = 14, CellWidth = 84, CellHeight = 88 };
        for (var id = AvatarIds.First; id <= AvatarIds.Last; id++)
        {
            var avatar = id;
            if (avatar > AvatarIds.LastFree && avatar != PlayerData.AvatarId && PlayerData.GetValueForID(avatar) == 0)
                continue;
            faces.Add(new Face(avatar, 80)
            {
                Name = $"{avatar}",
                AlignX = Align.Center,
                AlignY = Align.Center,
                IsSelected = avatar == PlayerData.AvatarId,
                Tip = Vars.read_lok($"resource_{avatar}"),
                AwaitsAnswers = true,
                Clicked = () =>
                {
                    Close();
                    UIController.uic!.ChangeAvatarImg(avatar).LogFailure();
                },
            });
        }
        Add(faces);
    }
}
