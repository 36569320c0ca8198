// The dials that every business has: what each setting is called, and what it does.

export type DialOption = readonly [value: string, chip: string, help: string];

// biome-ignore format: table
export const dialOptions = {
  strategy: [
    ["steady", "Steady", "Run it as it is."],
    ["grow", "Grow", "Advertise and hire to full. More customers, higher costs."],
    ["cut", "Cut costs", "Lean staff, cheaper stock and upkeep, pay the debt down faster. Service slips a little."],
    ["undercut", "Undercut a rival", "Rock-bottom prices aimed at one rival. You bleed money; so do they. Whoever runs out first loses."],
  ],
  price: [
    ["low", "Low", "More customers, less per sale."],
    ["fair", "Fair", "The going rate."],
    ["high", "High", "Fewer customers, more per sale."],
  ],
  wage: [
    ["low", "Low", "15% less pay. People quit when anyone else is hiring, and the town notices."],
    ["fair", "Fair", "The going rate."],
    ["generous", "Generous", "20% more pay. Happier staff, better service, and you can hire from rivals."],
  ],
  hire: [
    ["jobless", "Jobless first", "The long-term unemployed get the job first."],
    ["skilled", "Most skilled", "The most skilled people looking for work."],
    ["rivals", "From rivals", "Lure staff from businesses like yours that pay less (not on low wages)."],
  ],
  cut: [
    ["reinvest", "Reinvest", "Every dollar stays in the business."],
    ["half", "Half", "Half of each day's profit comes to you."],
    ["all", "All of it", "All profit comes to you. Nothing builds up for bad days."],
  ],
} satisfies Record<string, readonly DialOption[]>;
