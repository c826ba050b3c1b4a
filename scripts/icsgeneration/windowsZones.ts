/**
 * The Windows time zones, as CLDR and the IANA database described them in 2018. Rules that have changed since then
 * need no update here: the builder checks each block against the real offset.
 */

/** A yearly change of offset: one occurrence in the local time before it, its weekday, and the time that follows. */
export type Observance = [start: string, weekday: string, abbreviation: string, offset: string];

/**
 * What is needed to write a zone's VTIMEZONE block, kept apart from the names because a Windows
 * zone can do without it. Sudan Standard Time, for example, has names only: its events are written
 * in UTC, since no block is found for them. In each rule the date and the weekday describe the
 * same change and must agree: 20171029 is the last Sunday of October 2017, hence -1SU. The month
 * of the yearly rule is taken from the date and the occurrence from the weekday, so correcting one
 * without the other gives a block that changes on the wrong day.
 */
export interface ZoneRules {
  /** The IANA zone that represents the Windows zone. */
  location: string;
  /**
   * The change to standard time, or the only rule of a zone that keeps one offset. The time of day
   * is that of the clock before the change: Paris goes back at 03:00 summer time, which is 01:00
   * UTC, and forward at 02:00 winter time, which is 01:00 UTC as well. The offset needs a sign and
   * four digits, and the weekday one digit with an optional minus before its two letters, because
   * blockOffset matches exactly that. With a single rule the date hardly matters: last year's
   * occurrence already yields the same offset as this year's.
   */
  standard: Observance;
  /**
   * The change to daylight time, left out where the clock stays the same all year. Its offset also
   * becomes the TZOFFSETFROM of the standard rule, and the other way round, so a wrong offset here
   * shows up in both halves of the block. South of the equator it starts late in the year: Sydney
   * changes to +1100 in October and back to +1000 in April. For a date in January blockOffset
   * therefore has to go back to last October's change, and finds 11 * 60 = 660 minutes. The
   * difference need not be an hour: Lord Howe moves from +1030 to +1100.
   */
  daylight?: Observance;
}

/** By Windows name: the IANA names that map to it, and the rules of its VTIMEZONE block. */
export const windowsZones: Record<string, { names: string[]; rules?: ZoneRules }> = {
  'Afghanistan Standard Time': {
    names: ['Asia/Kabul'],
    rules: { location: 'Asia/Kabul', standard: ['19450101T000000', '1MO', '+0430', '+0430'] },
  },
  'Alaskan Standard Time': {
    names: [
      'America/Anchorage',
      'America/Juneau',
      'America/Metlakatla',
      'America/Nome',
      'America/Sitka',
      'America/Yakutat',
      'US/Alaska',
    ],
    rules: {
      location: 'America/Anchorage',
      standard: ['20171105T020000', '1SU', 'AKST', '-0900'],
      daylight: ['20180311T020000', '2SU', 'AKDT', '-0800'],
    },
  },
  'Aleutian Standard Time': {
    names: ['America/Adak', 'US/Aleutian'],
    rules: {
      location: 'America/Adak',
      standard: ['20171105T020000', '1SU', 'HST', '-1000'],
      daylight: ['20180311T020000', '2SU', 'HDT', '-0900'],
    },
  },
  'Altai Standard Time': {
    names: ['Asia/Barnaul'],
    rules: { location: 'Asia/Barnaul', standard: ['20160327T020000', '-1SU', '+07', '+0700'] },
  },
  'Arab Standard Time': {
    names: ['Asia/Riyadh', 'Asia/Qatar', 'Asia/Bahrain', 'Asia/Aden', 'Asia/Kuwait'],
    rules: { location: 'Asia/Riyadh', standard: ['19470314T000000', '2FR', '+03', '+0300'] },
  },
  'Arabian Standard Time': {
    names: ['Asia/Dubai', 'Etc/GMT-4', 'Asia/Muscat'],
    rules: { location: 'Asia/Dubai', standard: ['19200101T000000', '1TH', '+04', '+0400'] },
  },
  'Arabic Standard Time': {
    names: ['Asia/Baghdad'],
    rules: { location: 'Asia/Baghdad', standard: ['20071001T040000', '1MO', '+03', '+0300'] },
  },
  'Argentina Standard Time': {
    names: [
      'America/Argentina/Buenos_Aires',
      'America/Argentina/La_Rioja',
      'America/Argentina/Rio_Gallegos',
      'America/Argentina/Salta',
      'America/Argentina/San_Juan',
      'America/Argentina/San_Luis',
      'America/Argentina/Tucuman',
      'America/Argentina/Ushuaia',
      'America/Argentina/Catamarca',
      'America/Argentina/Cordoba',
      'America/Argentina/Jujuy',
      'America/Argentina/Mendoza',
      'America/Jujuy',
      'America/Mendoza',
      'America/Rosario',
    ],
    rules: { location: 'America/Buenos_Aires', standard: ['20090315T000000', '3SU', '-03', '-0300'] },
  },
  'Astrakhan Standard Time': {
    names: ['Europe/Astrakhan', 'Europe/Ulyanovsk'],
    rules: { location: 'Europe/Astrakhan', standard: ['20160327T020000', '-1SU', '+04', '+0400'] },
  },
  'Atlantic Standard Time': {
    names: [
      'America/Halifax',
      'Atlantic/Bermuda',
      'America/Thule',
      'America/Glace_Bay',
      'America/Goose_Bay',
      'America/Moncton',
      'Canada/Atlantic',
    ],
    rules: {
      location: 'America/Halifax',
      standard: ['20171105T020000', '1SU', 'AST', '-0400'],
      daylight: ['20180311T020000', '2SU', 'ADT', '-0300'],
    },
  },
  'AUS Central Standard Time': {
    names: ['Australia/Darwin', 'Australia/North'],
    rules: { location: 'Australia/Darwin', standard: ['19440326T030000', '-1SU', 'ACST', '+0930'] },
  },
  'Aus Central W. Standard Time': {
    names: ['Australia/Eucla'],
    rules: { location: 'Australia/Eucla', standard: ['20090329T030000', '-1SU', '+0845', '+0845'] },
  },
  'AUS Eastern Standard Time': {
    names: [
      'Australia/Sydney',
      'Australia/Melbourne',
      'Australia/Victoria',
      'Australia/ACT',
      'Australia/Canberra',
      'Australia/NSW',
    ],
    rules: {
      location: 'Australia/Sydney',
      standard: ['20180401T030000', '1SU', 'AEST', '+1000'],
      daylight: ['20171001T020000', '1SU', 'AEDT', '+1100'],
    },
  },
  'Azerbaijan Standard Time': {
    names: ['Asia/Baku'],
    rules: { location: 'Asia/Baku', standard: ['20151025T050000', '-1SU', '+04', '+0400'] },
  },
  'Azores Standard Time': {
    names: ['Atlantic/Azores', 'America/Scoresbysund'],
    rules: {
      location: 'Atlantic/Azores',
      standard: ['20171029T010000', '-1SU', '-01', '-0100'],
      daylight: ['20180325T000000', '-1SU', '+00', '+0000'],
    },
  },
  'Bahia Standard Time': {
    names: ['America/Bahia'],
    rules: { location: 'America/Bahia', standard: ['20120226T000000', '-1SU', '-03', '-0300'] },
  },
  'Bangladesh Standard Time': {
    names: ['Asia/Dhaka', 'Asia/Thimphu', 'Asia/Dacca', 'Asia/Thimbu'],
    rules: { location: 'Asia/Dhaka', standard: ['20100101T000000', '1FR', '+06', '+0600'] },
  },
  'Belarus Standard Time': {
    names: ['Europe/Minsk'],
    rules: { location: 'Europe/Minsk', standard: ['20110327T020000', '-1SU', '+03', '+0300'] },
  },
  'Bougainville Standard Time': {
    names: ['Pacific/Bougainville'],
    rules: { location: 'Pacific/Bougainville', standard: ['20141228T020000', '-1SU', '+11', '+1100'] },
  },
  'Canada Central Standard Time': {
    names: ['America/Regina', 'America/Swift_Current', 'Canada/East-Saskatchewan', 'Canada/Saskatchewan'],
    rules: { location: 'America/Regina', standard: ['19600424T020000', '-1SU', 'CST', '-0600'] },
  },
  'Cape Verde Standard Time': {
    names: ['Atlantic/Cape_Verde', 'Etc/GMT+1'],
    rules: { location: 'Atlantic/Cape_Verde', standard: ['19751125T020000', '-1TU', '-01', '-0100'] },
  },
  'Caucasus Standard Time': {
    names: ['Asia/Yerevan'],
    rules: { location: 'Asia/Yerevan', standard: ['20111030T030000', '-1SU', '+04', '+0400'] },
  },
  'Cen. Australia Standard Time': {
    names: ['Australia/Adelaide', 'Australia/Broken_Hill', 'Australia/South', 'Australia/Yancowinna'],
    rules: {
      location: 'Australia/Adelaide',
      standard: ['20180401T030000', '1SU', 'ACST', '+0930'],
      daylight: ['20171001T020000', '1SU', 'ACDT', '+1030'],
    },
  },
  'Central America Standard Time': {
    names: [
      'America/Guatemala',
      'America/Belize',
      'America/Costa_Rica',
      'Pacific/Galapagos',
      'America/Tegucigalpa',
      'America/Managua',
      'America/El_Salvador',
      'Etc/GMT+6',
    ],
    rules: { location: 'America/Guatemala', standard: ['20061001T000000', '1SU', 'CST', '-0600'] },
  },
  'Central Asia Standard Time': {
    names: [
      'Asia/Almaty',
      'Antarctica/Vostok',
      'Asia/Urumqi',
      'Indian/Chagos',
      'Asia/Bishkek',
      'Etc/GMT-6',
      'Asia/Qyzylorda',
      'Asia/Kashgar',
    ],
    rules: { location: 'Asia/Almaty', standard: ['20041031T030000', '-1SU', '+06', '+0600'] },
  },
  'Central Brazilian Standard Time': {
    names: ['America/Cuiaba', 'America/Campo_Grande'],
    rules: {
      location: 'America/Cuiaba',
      standard: ['20180218T000000', '3SU', '-04', '-0400'],
      daylight: ['20171015T000000', '3SU', '-03', '-0300'],
    },
  },
  'Central Europe Standard Time': {
    names: [
      'Europe/Budapest',
      'Europe/Tirane',
      'Europe/Prague',
      'Europe/Belgrade',
      'Europe/Ljubljana',
      'Europe/Bratislava',
      'Europe/Podgorica',
      'Europe/Sarajevo',
      'Europe/Skopje',
      'Europe/Zagreb',
    ],
    rules: {
      location: 'Europe/Budapest',
      standard: ['20171029T030000', '-1SU', 'CET', '+0100'],
      daylight: ['20180325T020000', '-1SU', 'CEST', '+0200'],
    },
  },
  'Central European Standard Time': {
    names: ['Europe/Warsaw', 'Poland'],
    rules: {
      location: 'Europe/Warsaw',
      standard: ['20171029T030000', '-1SU', 'CET', '+0100'],
      daylight: ['20180325T020000', '-1SU', 'CEST', '+0200'],
    },
  },
  'Central Pacific Standard Time': {
    names: [
      'Pacific/Guadalcanal',
      'Antarctica/Macquarie',
      'Pacific/Pohnpei',
      'Pacific/Noumea',
      'Pacific/Efate',
      'Etc/GMT-11',
      'Pacific/Kosrae',
      'Pacific/Ponape',
    ],
    rules: { location: 'Pacific/Guadalcanal', standard: ['19121001T000000', '1TU', '+11', '+1100'] },
  },
  'Central Standard Time': {
    names: [
      'America/Chicago',
      'America/Winnipeg',
      'America/Matamoros',
      'CST6CDT',
      'America/Rainy_River',
      'America/Indiana/Knox',
      'America/Rankin_Inlet',
      'America/Indiana/Tell_City',
      'America/Resolute',
      'America/Menominee',
      'America/North_Dakota/Beulah',
      'America/North_Dakota/Center',
      'America/North_Dakota/New_Salem',
      'US/Central',
      'America/Knox_IN',
      'Canada/Central',
      'US/Indiana-Starke',
    ],
    rules: {
      location: 'America/Chicago',
      standard: ['20171105T020000', '1SU', 'CST', '-0600'],
      daylight: ['20180311T020000', '2SU', 'CDT', '-0500'],
    },
  },
  'Central Standard Time (Mexico)': {
    names: [
      'America/Mexico_City',
      'America/Bahia_Banderas',
      'America/Merida',
      'America/Monterrey',
      'Mexico/General',
    ],
    rules: {
      location: 'America/Mexico_City',
      standard: ['20171029T020000', '-1SU', 'CST', '-0600'],
      daylight: ['20180401T020000', '1SU', 'CDT', '-0500'],
    },
  },
  'Chatham Islands Standard Time': {
    names: ['Pacific/Chatham', 'NZ-CHAT'],
    rules: {
      location: 'Pacific/Chatham',
      standard: ['20180401T034500', '1SU', '+1245', '+1245'],
      daylight: ['20170924T024500', '-1SU', '+1345', '+1345'],
    },
  },
  'China Standard Time': {
    names: [
      'Asia/Shanghai',
      'Asia/Hong_Kong',
      'Asia/Macau',
      'Hongkong',
      'Asia/Macao',
      'Asia/Chongqing',
      'Asia/Chungking',
      'Asia/Harbin',
      'PRC',
    ],
    rules: { location: 'Asia/Shanghai', standard: ['19910915T020000', '3SU', 'CST', '+0800'] },
  },
  'Cuba Standard Time': {
    names: ['America/Havana', 'Cuba'],
    rules: {
      location: 'America/Havana',
      standard: ['20171105T010000', '1SU', 'CST', '-0500'],
      daylight: ['20180311T000000', '2SU', 'CDT', '-0400'],
    },
  },
  'Dateline Standard Time': {
    names: ['Etc/GMT+12'],
    rules: { location: 'Etc/GMT+12', standard: ['20180101T000000', '1MO', 'Etc/GMT+12', '-1200'] },
  },
  'E. Africa Standard Time': {
    names: [
      'Africa/Nairobi',
      'Antarctica/Syowa',
      'Africa/Juba',
      'Etc/GMT-3',
      'Indian/Antananarivo',
      'Indian/Comoro',
      'Indian/Mayotte',
    ],
    rules: { location: 'Africa/Nairobi', standard: ['19420801T000000', '1SA', 'EAT', '+0300'] },
  },
  'E. Australia Standard Time': {
    names: ['Australia/Brisbane', 'Australia/Lindeman', 'Australia/Queensland'],
    rules: { location: 'Australia/Brisbane', standard: ['19920301T030000', '1SU', 'AEST', '+1000'] },
  },
  'E. Europe Standard Time': {
    names: ['Europe/Chisinau', 'Europe/Tiraspol'],
    rules: {
      location: 'Europe/Chisinau',
      standard: ['20171029T030000', '-1SU', 'EET', '+0200'],
      daylight: ['20180325T020000', '-1SU', 'EEST', '+0300'],
    },
  },
  'E. South America Standard Time': {
    names: ['America/Sao_Paulo', 'Brazil/East'],
    rules: {
      location: 'America/Sao_Paulo',
      standard: ['20180218T000000', '3SU', '-03', '-0300'],
      daylight: ['20171015T000000', '3SU', '-02', '-0200'],
    },
  },
  'Easter Island Standard Time': {
    names: ['Pacific/Easter', 'Chile/EasterIsland'],
    rules: {
      location: 'Pacific/Easter',
      standard: ['20180512T220000', '2SA', '-06', '-0600'],
      daylight: ['20170812T220000', '2SA', '-05', '-0500'],
    },
  },
  'Eastern Standard Time': {
    names: [
      'America/New_York',
      'America/Nassau',
      'America/Toronto',
      'EST5EDT',
      'America/Iqaluit',
      'America/Detroit',
      'America/Nipigon',
      'America/Indiana/Petersburg',
      'America/Pangnirtung',
      'America/Indiana/Vincennes',
      'America/Thunder_Bay',
      'America/Indiana/Winamac',
      'America/Kentucky/Monticello',
      'America/Kentucky/Louisville',
      'US/Michigan',
      'America/Louisville',
      'US/Eastern',
      'Canada/Eastern',
      'America/Montreal',
    ],
    rules: {
      location: 'America/New_York',
      standard: ['20171105T020000', '1SU', 'EST', '-0500'],
      daylight: ['20180311T020000', '2SU', 'EDT', '-0400'],
    },
  },
  'Eastern Standard Time (Mexico)': {
    names: ['America/Cancun'],
    rules: { location: 'America/Cancun', standard: ['20150201T020000', '1SU', 'EST', '-0500'] },
  },
  'Egypt Standard Time': {
    names: ['Africa/Cairo', 'Egypt'],
    rules: { location: 'Africa/Cairo', standard: ['20140926T000000', '-1FR', 'EET', '+0200'] },
  },
  'Ekaterinburg Standard Time': {
    names: ['Asia/Yekaterinburg'],
    rules: { location: 'Asia/Yekaterinburg', standard: ['20141026T020000', '-1SU', '+05', '+0500'] },
  },
  'Fiji Standard Time': {
    names: ['Pacific/Fiji'],
    rules: {
      location: 'Pacific/Fiji',
      standard: ['20180114T030000', '2SU', '+12', '+1200'],
      daylight: ['20171105T020000', '1SU', '+13', '+1300'],
    },
  },
  'FLE Standard Time': {
    names: [
      'Europe/Kiev',
      'Europe/Helsinki',
      'Europe/Sofia',
      'Europe/Tallinn',
      'Europe/Vilnius',
      'Europe/Riga',
      'Europe/Uzhgorod',
      'Europe/Zaporozhye',
      'Europe/Mariehamn',
    ],
    rules: {
      location: 'Europe/Kiev',
      standard: ['20171029T040000', '-1SU', 'EET', '+0200'],
      daylight: ['20180325T030000', '-1SU', 'EEST', '+0300'],
    },
  },
  'Georgian Standard Time': {
    names: ['Asia/Tbilisi'],
    rules: { location: 'Asia/Tbilisi', standard: ['20050327T020000', '-1SU', '+04', '+0400'] },
  },
  'GMT Standard Time': {
    names: [
      'Europe/London',
      'Atlantic/Canary',
      'Atlantic/Faroe',
      'Europe/Dublin',
      'Europe/Lisbon',
      'Atlantic/Madeira',
      'Atlantic/Faeroe',
      'Eire',
      'Portugal',
      'Europe/Belfast',
      'GB',
      'GB-Eire',
      'Europe/Jersey',
      'Europe/Guernsey',
      'Europe/Isle_of_Man',
      'WET',
    ],
    rules: {
      location: 'Europe/London',
      standard: ['20171029T020000', '-1SU', 'GMT', '+0000'],
      daylight: ['20180325T010000', '-1SU', 'BST', '+0100'],
    },
  },
  'Greenland Standard Time': {
    names: ['America/Godthab'],
    rules: {
      location: 'America/Godthab',
      standard: ['20171028T230000', '4SA', '-03', '-0300'],
      daylight: ['20180324T220000', '4SA', '-02', '-0200'],
    },
  },
  'Greenwich Standard Time': {
    names: [
      'Atlantic/Reykjavik',
      'Atlantic/St_Helena',
      'Africa/Abidjan',
      'Africa/Accra',
      'Africa/Bissau',
      'Africa/Monrovia',
      'Iceland',
    ],
    rules: { location: 'Atlantic/Reykjavik', standard: ['19680407T010000', '1SU', 'GMT', '+0000'] },
  },
  'GTB Standard Time': {
    names: ['Europe/Bucharest', 'Asia/Nicosia', 'Europe/Athens', 'Asia/Famagusta', 'Europe/Nicosia', 'EET'],
    rules: {
      location: 'Europe/Bucharest',
      standard: ['20171029T040000', '-1SU', 'EET', '+0200'],
      daylight: ['20180325T030000', '-1SU', 'EEST', '+0300'],
    },
  },
  'Haiti Standard Time': {
    names: ['America/Port-au-Prince'],
    rules: {
      location: 'America/Port-au-Prince',
      standard: ['20171105T020000', '1SU', 'EST', '-0500'],
      daylight: ['20180311T020000', '2SU', 'EDT', '-0400'],
    },
  },
  'Hawaiian Standard Time': {
    names: [
      'Pacific/Honolulu',
      'Pacific/Rarotonga',
      'Pacific/Tahiti',
      'Etc/GMT+10',
      'US/Hawaii',
      'Pacific/Johnston',
      'HST',
    ],
    rules: { location: 'Pacific/Honolulu', standard: ['19470608T020000', '2SU', 'HST', '-1000'] },
  },
  'India Standard Time': {
    names: ['Asia/Kolkata', 'Asia/Calcutta'],
    rules: { location: 'Asia/Calcutta', standard: ['19451015T000000', '3MO', 'IST', '+0530'] },
  },
  'Iran Standard Time': {
    names: ['Asia/Tehran', 'Iran'],
    rules: {
      location: 'Asia/Tehran',
      standard: ['20170922T000000', '4FR', '+0330', '+0330'],
      daylight: ['20180322T000000', '4TH', '+0430', '+0430'],
    },
  },
  'Israel Standard Time': {
    names: ['Asia/Jerusalem', 'Asia/Tel_Aviv', 'Israel'],
    rules: {
      location: 'Asia/Jerusalem',
      standard: ['20171029T020000', '-1SU', 'IST', '+0200'],
      daylight: ['20180323T020000', '4FR', 'IDT', '+0300'],
    },
  },
  'Jordan Standard Time': {
    names: ['Asia/Amman'],
    rules: {
      location: 'Asia/Amman',
      standard: ['20171027T010000', '-1FR', 'EET', '+0200'],
      daylight: ['20180330T000000', '-1FR', 'EEST', '+0300'],
    },
  },
  'Kaliningrad Standard Time': {
    names: ['Europe/Kaliningrad'],
    rules: { location: 'Europe/Kaliningrad', standard: ['20141026T020000', '-1SU', 'EET', '+0200'] },
  },
  'Korea Standard Time': {
    names: ['Asia/Seoul', 'ROK'],
    rules: { location: 'Asia/Seoul', standard: ['19881009T030000', '2SU', 'KST', '+0900'] },
  },
  'Libya Standard Time': {
    names: ['Africa/Tripoli', 'Libya'],
    rules: { location: 'Africa/Tripoli', standard: ['20130329T010000', '-1FR', 'CEST', '+0200'] },
  },
  'Line Islands Standard Time': {
    names: ['Pacific/Kiritimati', 'Etc/GMT-14'],
    rules: { location: 'Pacific/Kiritimati', standard: ['19941231T000000', '-1SA', '+14', '+1400'] },
  },
  'Lord Howe Standard Time': {
    names: ['Australia/Lord_Howe', 'Australia/LHI'],
    rules: {
      location: 'Australia/Lord_Howe',
      standard: ['20180401T020000', '1SU', '+1030', '+1030'],
      daylight: ['20171001T020000', '1SU', '+11', '+1100'],
    },
  },
  'Magadan Standard Time': {
    names: ['Asia/Magadan'],
    rules: { location: 'Asia/Magadan', standard: ['20160424T020000', '-1SU', '+11', '+1100'] },
  },
  'Magallanes Standard Time': { names: ['America/Punta_Arenas', 'Antarctica/Palmer'] },
  'Marquesas Standard Time': {
    names: ['Pacific/Marquesas'],
    rules: { location: 'Pacific/Marquesas', standard: ['19121001T000000', '1TU', '-0930', '-0930'] },
  },
  'Mauritius Standard Time': {
    names: ['Indian/Mauritius', 'Indian/Reunion', 'Indian/Mahe'],
    rules: { location: 'Indian/Mauritius', standard: ['20090329T020000', '-1SU', '+04', '+0400'] },
  },
  'Middle East Standard Time': {
    names: ['Asia/Beirut'],
    rules: {
      location: 'Asia/Beirut',
      standard: ['20171029T000000', '-1SU', 'EET', '+0200'],
      daylight: ['20180325T000000', '-1SU', 'EEST', '+0300'],
    },
  },
  'Montevideo Standard Time': {
    names: ['America/Montevideo'],
    rules: { location: 'America/Montevideo', standard: ['20150308T020000', '2SU', '-03', '-0300'] },
  },
  'Morocco Standard Time': {
    names: ['Africa/Casablanca', 'Africa/El_Aaiun'],
    rules: {
      location: 'Africa/Casablanca',
      standard: ['20171029T030000', '-1SU', '+00', '+0000'],
      daylight: ['20180325T020000', '-1SU', '+01', '+0100'],
    },
  },
  'Mountain Standard Time': {
    names: [
      'America/Denver',
      'America/Edmonton',
      'America/Ojinaga',
      'MST7MDT',
      'America/Cambridge_Bay',
      'America/Boise',
      'America/Inuvik',
      'America/Yellowknife',
      'America/Shiprock',
      'Canada/Mountain',
      'Navajo',
      'US/Mountain',
    ],
    rules: {
      location: 'America/Denver',
      standard: ['20171105T020000', '1SU', 'MST', '-0700'],
      daylight: ['20180311T020000', '2SU', 'MDT', '-0600'],
    },
  },
  'Mountain Standard Time (Mexico)': {
    names: ['America/Chihuahua', 'America/Mazatlan', 'Mexico/BajaSur'],
    rules: {
      location: 'America/Chihuahua',
      standard: ['20171029T020000', '-1SU', 'MST', '-0700'],
      daylight: ['20180401T020000', '1SU', 'MDT', '-0600'],
    },
  },
  'Myanmar Standard Time': {
    names: ['Asia/Yangon', 'Indian/Cocos', 'Asia/Rangoon'],
    rules: { location: 'Asia/Rangoon', standard: ['19450503T000000', '1TH', '+0630', '+0630'] },
  },
  'N. Central Asia Standard Time': {
    names: ['Asia/Novosibirsk'],
    rules: { location: 'Asia/Novosibirsk', standard: ['20160724T020000', '4SU', '+07', '+0700'] },
  },
  'Namibia Standard Time': {
    names: ['Africa/Windhoek'],
    rules: {
      location: 'Africa/Windhoek',
      standard: ['20170402T020000', '1SU', 'WAT', '+0100'],
      daylight: ['20170903T020000', '1SU', 'CAT', '+0200'],
    },
  },
  'Nepal Standard Time': {
    names: ['Asia/Kathmandu', 'Asia/Katmandu'],
    rules: { location: 'Asia/Katmandu', standard: ['19860101T000000', '1WE', '+0545', '+0545'] },
  },
  'New Zealand Standard Time': {
    names: ['Pacific/Auckland', 'Antarctica/South_Pole', 'NZ', 'Antarctica/McMurdo'],
    rules: {
      location: 'Pacific/Auckland',
      standard: ['20180401T030000', '1SU', 'NZST', '+1200'],
      daylight: ['20170924T020000', '-1SU', 'NZDT', '+1300'],
    },
  },
  'Newfoundland Standard Time': {
    names: ['America/St_Johns', 'Canada/Newfoundland'],
    rules: {
      location: 'America/St_Johns',
      standard: ['20171105T020000', '1SU', 'NST', '-0330'],
      daylight: ['20180311T020000', '2SU', 'NDT', '-0230'],
    },
  },
  'Norfolk Standard Time': {
    names: ['Pacific/Norfolk'],
    rules: { location: 'Pacific/Norfolk', standard: ['20151004T020000', '1SU', '+11', '+1100'] },
  },
  'North Asia East Standard Time': {
    names: ['Asia/Irkutsk'],
    rules: { location: 'Asia/Irkutsk', standard: ['20141026T020000', '-1SU', '+08', '+0800'] },
  },
  'North Asia Standard Time': {
    names: ['Asia/Krasnoyarsk', 'Asia/Novokuznetsk'],
    rules: { location: 'Asia/Krasnoyarsk', standard: ['20141026T020000', '-1SU', '+07', '+0700'] },
  },
  'North Korea Standard Time': {
    names: ['Asia/Pyongyang'],
    rules: { location: 'Asia/Pyongyang', standard: ['20150815T000000', '3SA', 'KST', '+0830'] },
  },
  'Omsk Standard Time': {
    names: ['Asia/Omsk'],
    rules: { location: 'Asia/Omsk', standard: ['20141026T020000', '-1SU', '+06', '+0600'] },
  },
  'Pacific SA Standard Time': {
    names: ['America/Santiago', 'Chile/Continental'],
    rules: {
      location: 'America/Santiago',
      standard: ['20180513T000000', '2SU', '-04', '-0400'],
      daylight: ['20170813T000000', '2SU', '-03', '-0300'],
    },
  },
  'Pacific Standard Time': {
    names: [
      'America/Los_Angeles',
      'America/Vancouver',
      'PST8PDT',
      'America/Dawson',
      'America/Whitehorse',
      'US/Pacific',
      'Canada/Pacific',
      'Canada/Yukon',
      'US/Pacific-New',
    ],
    rules: {
      location: 'America/Los_Angeles',
      standard: ['20171105T020000', '1SU', 'PST', '-0800'],
      daylight: ['20180311T020000', '2SU', 'PDT', '-0700'],
    },
  },
  'Pacific Standard Time (Mexico)': {
    names: ['America/Tijuana', 'Mexico/BajaNorte', 'America/Santa_Isabel'],
    rules: {
      location: 'America/Tijuana',
      standard: ['20171105T020000', '1SU', 'PST', '-0800'],
      daylight: ['20180311T020000', '2SU', 'PDT', '-0700'],
    },
  },
  'Pakistan Standard Time': {
    names: ['Asia/Karachi'],
    rules: { location: 'Asia/Karachi', standard: ['20091101T000000', '1SU', 'PKT', '+0500'] },
  },
  'Paraguay Standard Time': {
    names: ['America/Asuncion'],
    rules: {
      location: 'America/Asuncion',
      standard: ['20180325T000000', '4SU', '-04', '-0400'],
      daylight: ['20171001T000000', '1SU', '-03', '-0300'],
    },
  },
  'Romance Standard Time': {
    names: [
      'Europe/Paris',
      'Europe/Brussels',
      'Europe/Copenhagen',
      'Africa/Ceuta',
      'Europe/Madrid',
      'CET',
      'MET',
    ],
    rules: {
      location: 'Europe/Paris',
      standard: ['20171029T030000', '-1SU', 'CET', '+0100'],
      daylight: ['20180325T020000', '-1SU', 'CEST', '+0200'],
    },
  },
  'Russia Time Zone 10': {
    names: ['Asia/Srednekolymsk'],
    rules: { location: 'Asia/Srednekolymsk', standard: ['20141026T020000', '-1SU', '+11', '+1100'] },
  },
  'Russia Time Zone 11': {
    names: ['Asia/Kamchatka', 'Asia/Anadyr'],
    rules: { location: 'Asia/Kamchatka', standard: ['20110327T020000', '-1SU', '+12', '+1200'] },
  },
  'Russia Time Zone 3': {
    names: ['Europe/Samara'],
    rules: { location: 'Europe/Samara', standard: ['20110327T020000', '-1SU', '+04', '+0400'] },
  },
  'Russian Standard Time': {
    names: ['Europe/Moscow', 'Europe/Simferopol', 'Europe/Kirov', 'Europe/Volgograd', 'W-SU'],
    rules: { location: 'Europe/Moscow', standard: ['20141026T020000', '-1SU', 'MSK', '+0300'] },
  },
  'SA Eastern Standard Time': {
    names: [
      'America/Cayenne',
      'Antarctica/Rothera',
      'America/Fortaleza',
      'Atlantic/Stanley',
      'America/Paramaribo',
      'Etc/GMT+3',
      'America/Belem',
      'America/Maceio',
      'America/Recife',
      'America/Santarem',
    ],
    rules: { location: 'America/Cayenne', standard: ['19671001T000000', '1SU', '-03', '-0300'] },
  },
  'SA Pacific Standard Time': {
    names: [
      'America/Bogota',
      'America/Rio_Branco',
      'America/Atikokan',
      'America/Guayaquil',
      'America/Jamaica',
      'America/Panama',
      'America/Lima',
      'Etc/GMT+5',
      'America/Eirunepe',
      'Jamaica',
      'America/Porto_Acre',
      'Brazil/Acre',
      'EST',
    ],
    rules: { location: 'America/Bogota', standard: ['19930207T000000', '1SU', '-05', '-0500'] },
  },
  'SA Western Standard Time': {
    names: [
      'America/La_Paz',
      'America/Port_of_Spain',
      'America/Curacao',
      'America/Barbados',
      'America/Manaus',
      'America/Blanc-Sablon',
      'America/Santo_Domingo',
      'America/Guyana',
      'America/Martinique',
      'America/Puerto_Rico',
      'Etc/GMT+4',
      'America/Boa_Vista',
      'America/Porto_Velho',
      'Brazil/West',
      'America/Virgin',
      'America/Lower_Princes',
      'America/Kralendijk',
      'America/Marigot',
      'America/Montserrat',
      'America/St_Barthelemy',
      'America/St_Lucia',
      'America/St_Thomas',
      'America/St_Vincent',
      'America/Tortola',
    ],
    rules: { location: 'America/La_Paz', standard: ['19320321T000000', '3MO', '-04', '-0400'] },
  },
  'Saint Pierre Standard Time': {
    names: ['America/Miquelon'],
    rules: {
      location: 'America/Miquelon',
      standard: ['20171105T020000', '1SU', '-03', '-0300'],
      daylight: ['20180311T020000', '2SU', '-02', '-0200'],
    },
  },
  'Sakhalin Standard Time': {
    names: ['Asia/Sakhalin'],
    rules: { location: 'Asia/Sakhalin', standard: ['20160327T020000', '-1SU', '+11', '+1100'] },
  },
  'Samoa Standard Time': {
    names: ['Pacific/Apia'],
    rules: {
      location: 'Pacific/Apia',
      standard: ['20180401T040000', '1SU', '+13', '+1300'],
      daylight: ['20170924T030000', '-1SU', '+14', '+1400'],
    },
  },
  'Sao Tome Standard Time': { names: ['Africa/Sao_Tome'] },
  'Saratov Standard Time': { names: ['Europe/Saratov'] },
  'SE Asia Standard Time': {
    names: [
      'Asia/Bangkok',
      'Antarctica/Davis',
      'Indian/Christmas',
      'Asia/Jakarta',
      'Asia/Ho_Chi_Minh',
      'Etc/GMT-7',
      'Asia/Pontianak',
      'Asia/Phnom_Penh',
      'Asia/Saigon',
      'Asia/Vientiane',
    ],
    rules: { location: 'Asia/Bangkok', standard: ['19200401T000000', '1TH', '+07', '+0700'] },
  },
  'Singapore Standard Time': {
    names: [
      'Asia/Singapore',
      'Asia/Brunei',
      'Asia/Makassar',
      'Asia/Kuala_Lumpur',
      'Asia/Manila',
      'Etc/GMT-8',
      'Asia/Kuching',
      'Asia/Ujung_Pandang',
      'Singapore',
    ],
    rules: { location: 'Asia/Singapore', standard: ['19811231T233000', '-1TH', '+08', '+0800'] },
  },
  'South Africa Standard Time': {
    names: ['Africa/Johannesburg', 'Africa/Maputo', 'Etc/GMT-2'],
    rules: { location: 'Africa/Johannesburg', standard: ['19440319T020000', '3SU', 'SAST', '+0200'] },
  },
  'Sri Lanka Standard Time': {
    names: ['Asia/Colombo'],
    rules: { location: 'Asia/Colombo', standard: ['20060415T003000', '3SA', '+0530', '+0530'] },
  },
  'Sudan Standard Time': { names: ['Africa/Khartoum'] },
  'Syria Standard Time': {
    names: ['Asia/Damascus'],
    rules: {
      location: 'Asia/Damascus',
      standard: ['20171027T000000', '-1FR', 'EET', '+0200'],
      daylight: ['20180330T000000', '-1FR', 'EEST', '+0300'],
    },
  },
  'Taipei Standard Time': {
    names: ['Asia/Taipei', 'ROC'],
    rules: { location: 'Asia/Taipei', standard: ['19791001T000000', '1MO', 'CST', '+0800'] },
  },
  'Tasmania Standard Time': {
    names: ['Australia/Hobart', 'Australia/Currie', 'Australia/Tasmania'],
    rules: {
      location: 'Australia/Hobart',
      standard: ['20180401T030000', '1SU', 'AEST', '+1000'],
      daylight: ['20171001T020000', '1SU', 'AEDT', '+1100'],
    },
  },
  'Tocantins Standard Time': {
    names: ['America/Araguaina'],
    rules: { location: 'America/Araguaina', standard: ['20130217T000000', '3SU', '-03', '-0300'] },
  },
  'Tokyo Standard Time': {
    names: ['Asia/Tokyo', 'Asia/Jayapura', 'Pacific/Palau', 'Asia/Dili', 'Etc/GMT-9', 'Japan'],
    rules: { location: 'Asia/Tokyo', standard: ['19510909T010000', '2SU', 'JST', '+0900'] },
  },
  'Tomsk Standard Time': {
    names: ['Asia/Tomsk'],
    rules: { location: 'Asia/Tomsk', standard: ['20160529T020000', '-1SU', '+07', '+0700'] },
  },
  'Tonga Standard Time': {
    names: ['Pacific/Tongatapu'],
    rules: {
      location: 'Pacific/Tongatapu',
      standard: ['20170115T030000', '3SU', '+13', '+1300'],
      daylight: ['20171105T020000', '1SU', '+14', '+1400'],
    },
  },
  'Transbaikal Standard Time': {
    names: ['Asia/Chita'],
    rules: { location: 'Asia/Chita', standard: ['20160327T020000', '-1SU', '+09', '+0900'] },
  },
  'Turkey Standard Time': {
    names: ['Europe/Istanbul', 'Asia/Istanbul', 'Turkey'],
    rules: { location: 'Europe/Istanbul', standard: ['20160327T030000', '-1SU', 'EEST', '+0300'] },
  },
  'Turks And Caicos Standard Time': {
    names: ['America/Grand_Turk'],
    rules: { location: 'America/Grand_Turk', standard: ['20150308T020000', '2SU', 'AST', '-0400'] },
  },
  'Ulaanbaatar Standard Time': {
    names: ['Asia/Ulaanbaatar', 'Asia/Choibalsan', 'Asia/Ulan_Bator'],
    rules: { location: 'Asia/Ulaanbaatar', standard: ['20160924T000000', '-1SA', '+08', '+0800'] },
  },
  'US Eastern Standard Time': {
    names: [
      'America/Indiana/Indianapolis',
      'America/Indiana/Marengo',
      'America/Indiana/Vevay',
      'America/Indianapolis',
      'US/East-Indiana',
    ],
    rules: {
      location: 'America/Indianapolis',
      standard: ['20171105T020000', '1SU', 'EST', '-0500'],
      daylight: ['20180311T020000', '2SU', 'EDT', '-0400'],
    },
  },
  'US Mountain Standard Time': {
    names: [
      'America/Phoenix',
      'America/Dawson_Creek',
      'America/Hermosillo',
      'Etc/GMT+7',
      'America/Creston',
      'America/Fort_Nelson',
      'US/Arizona',
      'MST',
    ],
    rules: { location: 'America/Phoenix', standard: ['19671029T020000', '-1SU', 'MST', '-0700'] },
  },
  UTC: {
    names: [
      'Etc/UTC',
      'America/Danmarkshavn',
      'Etc/GMT+0',
      'Etc/GMT-0',
      'Etc/GMT0',
      'Etc/Greenwich',
      'GMT',
      'GMT+0',
      'GMT-0',
      'GMT0',
      'Greenwich',
      'Etc/Universal',
      'Etc/Zulu',
      'UCT',
      'UTC',
      'Universal',
      'Zulu',
      'Etc/GMT',
    ],
    rules: { location: 'UTC', standard: ['20180101T000000', '1MO', 'UTC', '+0000'] },
  },
  'UTC+12': {
    names: [
      'Etc/GMT-12',
      'Pacific/Tarawa',
      'Pacific/Majuro',
      'Pacific/Nauru',
      'Pacific/Funafuti',
      'Pacific/Wake',
      'Pacific/Wallis',
      'Pacific/Kwajalein',
      'Kwajalein',
    ],
    rules: { location: 'UTC+12', standard: ['20180101T000000', '1MO', 'UTC+12', '+1200'] },
  },
  'UTC+13': {
    names: ['Etc/GMT-13', 'Pacific/Enderbury', 'Pacific/Fakaofo'],
    rules: { location: 'UTC+13', standard: ['20180101T000000', '1MO', 'UTC+13', '+1300'] },
  },
  'UTC-02': {
    names: ['Etc/GMT+2', 'America/Noronha', 'Atlantic/South_Georgia', 'Brazil/DeNoronha'],
    rules: { location: 'UTC-02', standard: ['20180101T000000', '1MO', 'UTC-02', '-0200'] },
  },
  'UTC-08': {
    names: ['Etc/GMT+8', 'Pacific/Pitcairn'],
    rules: { location: 'UTC-08', standard: ['20180101T000000', '1MO', 'UTC-08', '-0800'] },
  },
  'UTC-09': {
    names: ['Etc/GMT+9', 'Pacific/Gambier'],
    rules: { location: 'UTC-09', standard: ['20180101T000000', '1MO', 'UTC-09', '-0900'] },
  },
  'UTC-11': {
    names: ['Etc/GMT+11', 'Pacific/Pago_Pago', 'Pacific/Niue', 'Pacific/Samoa', 'US/Samoa', 'Pacific/Midway'],
    rules: { location: 'UTC-11', standard: ['20180101T000000', '1MO', 'UTC-11', '-1100'] },
  },
  'Venezuela Standard Time': {
    names: ['America/Caracas'],
    rules: { location: 'America/Caracas', standard: ['20160501T023000', '1SU', '-04', '-0400'] },
  },
  'Vladivostok Standard Time': {
    names: ['Asia/Vladivostok', 'Asia/Ust-Nera'],
    rules: { location: 'Asia/Vladivostok', standard: ['20141026T020000', '-1SU', '+10', '+1000'] },
  },
  'W. Australia Standard Time': {
    names: ['Australia/Perth', 'Antarctica/Casey', 'Australia/West'],
    rules: { location: 'Australia/Perth', standard: ['20090329T030000', '-1SU', 'AWST', '+0800'] },
  },
  'W. Central Africa Standard Time': {
    names: ['Africa/Lagos', 'Africa/Algiers', 'Africa/Ndjamena', 'Africa/Tunis', 'Etc/GMT-1'],
    rules: { location: 'Africa/Lagos', standard: ['19190901T000000', '1MO', 'WAT', '+0100'] },
  },
  'W. Europe Standard Time': {
    names: [
      'Europe/Berlin',
      'Europe/Andorra',
      'Europe/Vienna',
      'Europe/Zurich',
      'Europe/Gibraltar',
      'Europe/Rome',
      'Europe/Luxembourg',
      'Europe/Monaco',
      'Europe/Malta',
      'Europe/Amsterdam',
      'Europe/Oslo',
      'Europe/Stockholm',
      'Atlantic/Jan_Mayen',
      'Europe/Vatican',
      'Europe/Busingen',
      'Arctic/Longyearbyen',
      'Europe/San_Marino',
      'Europe/Vaduz',
    ],
    rules: {
      location: 'Europe/Berlin',
      standard: ['20171029T030000', '-1SU', 'CET', '+0100'],
      daylight: ['20180325T020000', '-1SU', 'CEST', '+0200'],
    },
  },
  'W. Mongolia Standard Time': {
    names: ['Asia/Hovd'],
    rules: { location: 'Asia/Hovd', standard: ['20160924T000000', '-1SA', '+07', '+0700'] },
  },
  'West Asia Standard Time': {
    names: [
      'Asia/Tashkent',
      'Antarctica/Mawson',
      'Asia/Oral',
      'Indian/Maldives',
      'Indian/Kerguelen',
      'Asia/Dushanbe',
      'Asia/Ashgabat',
      'Etc/GMT-5',
      'Asia/Aqtau',
      'Asia/Samarkand',
      'Asia/Aqtobe',
      'Asia/Atyrau',
      'Asia/Ashkhabad',
    ],
    rules: { location: 'Asia/Tashkent', standard: ['19910929T030000', '-1SU', '+05', '+0500'] },
  },
  'West Bank Standard Time': {
    names: ['Asia/Hebron', 'Asia/Gaza'],
    rules: {
      location: 'Asia/Hebron',
      standard: ['20171028T010000', '4SA', 'EET', '+0200'],
      daylight: ['20180324T010000', '4SA', 'EEST', '+0300'],
    },
  },
  'West Pacific Standard Time': {
    names: [
      'Pacific/Port_Moresby',
      'Antarctica/DumontDUrville',
      'Pacific/Chuuk',
      'Pacific/Guam',
      'Etc/GMT-10',
      'Pacific/Truk',
      'Pacific/Saipan',
      'Pacific/Yap',
    ],
    rules: { location: 'Pacific/Port_Moresby', standard: ['18950101T000000', '1TU', '+10', '+1000'] },
  },
  'Yakutsk Standard Time': {
    names: ['Asia/Yakutsk', 'Asia/Khandyga'],
    rules: { location: 'Asia/Yakutsk', standard: ['20141026T020000', '-1SU', '+09', '+0900'] },
  },
};
