using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Reports;

namespace Velmor.Ui;

/// <summary>Questions and wishes, with an address for the answer.</summary>
public sealed class SupportPanel : LetterPanel
{
    private const int LongestAddress = 254;

    private readonly TextInput _address = new(Vars.read_lok("txtLetterAddress")) { Name = "Address", MaxLength = LongestAddress };

    public SupportPanel() : base(Vars.read_lok("btnWriteToUs"), Vars.read_lok("txtSupportHint"), height: 150)
    {
        _address.Text = Begun.Address;
        _address.Changed = _ => Keep();
        Add(Letter);
        Add(_address);
        AddEnd();
    }

    private protected override bool HasBegun => HasText || _address.Text.Length > 0;

    private protected override Draft Written => new(Letter.Text, _address.Text);

    private protected override Task<ReportAnswer> Post() => ReportSupport.SendBug(Letter.Text, _address.Text.Trim());
}
